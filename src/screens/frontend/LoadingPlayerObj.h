// The card of one player while a match is prepared: who it is, and how far the player's board is built.
#pragma once
#include <functional>
#include <string>

#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Piece.h"
#include "match/board/MapBuildingStatus.h"
#include "ui/widgets/FillScaleTexture.h"

class LoadingPlayerPage;

class LoadingPlayerObj : public engine::Behaviour {
public:
    struct Player {  // as the match knows the player
        std::string userName;
        std::int32_t userTeam = 0;
        engine::Asset<engine::Texture> avatar, rankIcon;
        std::function<MapBuildingStatus()> MapStatus;
    };

    engine::Ref<engine::Image> ui_imgIcon, ui_imgIconRank;
    engine::Ref<FillScaleTexture> ui_imgLoading;
    engine::Ref<engine::Piece> ui_imgBg;
    engine::Ref<engine::Label> ui_txtName;

    void Init(const Player&, LoadingPlayerPage&);
    static float percents(MapBuildingStatus);  // of the bar; 0 keeps it where it is
    float GetShown() const { return current_percent; }

    void Step() override;
    FIELDS_AFTER(engine::Behaviour, ui_imgIcon, ui_imgIconRank, ui_imgLoading, ui_imgBg, ui_txtName);

private:
    engine::Ref<LoadingPlayerPage> m_master;
    Player m_playing;
    float current_percent = 0, max_percent_load = 0;
};
