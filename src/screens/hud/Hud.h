// The screen of a match as its rules know it: passes their calls on to the parts that show them.
//
// `console/` holds the controls for the player's turns; beside it are the cards of all players, clocks, counters and notices.
#pragma once
#include "match/view/BattleConsole.h"

class Hud : public BattleConsole {
public:
    void Open() override;
    void Leave() override;
    static void CloseProfiles();  // the short profile of a player, and the page for giving a card

    void StartTurn() override;
    void EndTurn() override;
    void ActionBase(TurnState) override;
    void FinishState(TurnState, ActionData*) override;
    bool IsChoosing() const override;
    ItemBag::ItemBagData* TakePocketItem() override;
    void UseAction(PlayingData&, ActionData&, Done paid) override;

    void AskWalk(BlockObj&) override;
    void AskTakeAction(BlockObj&, bool isOnlyOne) override;
    void AskPing(BlockObj&) override;
    void ShowGuide(BlockObj&, float seconds) override;
    void IgnoreTaps(float seconds) override;
    void CloseQuestions(bool isKeepPings) override;

    void Keep(std::string_view kind, std::int32_t amount, BlockObj* from, Done landed) override;
    void KeepItem(const ItemDrop::ItemData&, BlockObj* from) override;
    void LoseEnergy(std::int32_t amount) override;
    void LoseItem(ActionData&) override;

    void EnableUIConsole(bool isShown) override;
    void ShowCombat(bool isShown) override;
    void Refresh() override;
    void ShowTurnOf(PlayingData&) override;
    void ShowActivity(const GameActivityData&) override;
    void PlayerDie(bool isDead) override;
    void FirstTurn() override;
    void Close() override;

    void TimedOut() override;
    void OpenNotice(const Notice&) override;
    void CloseNotice(NotifType) override;
    void ShowRampage(const RampageData&, PlayingData&, BlockObj* at) override;
    void OpenGameOver(std::int32_t winner) override;
    void Said(std::string_view event, const Service::Formula&) override;
};
