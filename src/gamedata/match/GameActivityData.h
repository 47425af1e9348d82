// Events on the island during a match, a row each: an event is announced, counts down, and happens once.
#pragma once
#include "core/Above.h"
#include "foundation/settings/GameSetting.h"
#include "gamedata/delivery/LoadAssetsCenter.h"
#include "gamedata/match/RuleData.h"

ENUM(GActEffect, none, deadarea, airdrop, sunflower, moonflower, changeflag, canonbomb, earthquake, rainy)

struct GameActivityData : RuleData {
    std::int32_t Duration = 0, Cooldown = 0;  // turns until it happens, and then until it may be drawn again
    std::int32_t Percent = 0, Value = 0;
    float WaitingTime = 0;                    // seconds to wait afterwards before the turn goes on
    std::string Type;                         // selects its warning sound
    ::GActEffect GActEffect{};

    const std::string& GActID() const { return ID; }
    engine::Texture* Icon() const { return LoadAssetsCenter::LoadImage(LoadAssetsCenter::ImagePath::GameActivityIcon, ID); }

    static inline Records<GameActivityData> GameActivityDatas{"GActID"};
    static void InitDataTable(const GameDataTable& table) { GameActivityDatas.Load(table); }
    static GameActivityData* GetActionData(std::string_view id) { return GameActivityDatas.Find(id); }
    static GameActivityData* Find(::GActEffect effect) {
        for (GameActivityData* activity : GameActivityDatas.All())
            if (activity->GActEffect == effect) return activity;
        return nullptr;
    }

    COLUMNS(Duration, Cooldown, Percent, Value, WaitingTime, Type, GActEffect);
    static inline core::Above<void(GameActivityData&)> InitLauncher;  // binds the hooks of a row

    bool PushData(const GameData& row) {
        initData(row, "GActID");
        ReadColumns(row);
        if (const auto& test = GameSetting::setting().Override; test.isFixGameActivity && test.isRushGameActivity) Duration = Cooldown = 1;
        InitEvent(*this);
        return isEnable;
    }
};
