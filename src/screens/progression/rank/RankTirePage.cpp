/*
 * Shows one of three rank displays at a time and fits the tray around it. OnInit decides which
 * tabs exist, clears a season tab that can't be shown and hands the rest to the navigation
 * container. Open takes the chosen tab's id from the text of its cause, switches the parts on or
 * off by it and has the shown display fill itself.
 */
#include "screens/progression/rank/RankTirePage.h"

#include "foundation/sound/Sound.h"
#include "player/tools/AllTools.h"
#include "screens/shared/bar/ResourcePage.h"

void RankTirePage::OnInit() {
    if (!Owner::User || RankData::GetRanks().empty()) return ClosePage();
    PlaySfx(Sound::Playlist().sfx_movepage, true);
    const bool isSeason = SeasonRankData::isHaveAvailableSeasonRank();
    for (auto& each : navigationContainerData.Propertys)
        if (each.Id == "rank_season") each.isHide = !isSeason;
    // The season entry has just been hidden, so the navigation must not be told to start on it.
    if (!isSeason && tab == "rank_season") tab.clear();
    NavigationContainer::Open(*this, navigationContainerData, tab);
    ResourcePage::OpenPage(layer::ContentPage, ResourcePage::Style::OnlyResourse,
                           {GameResource::ResourceType::Coin, GameResource::ResourceType::Gem});
}

void RankTirePage::Open(const engine::Cause& opened) {
    constexpr std::int32_t alone = 1840, beside = 1240;
    tab = opened.text;
    const SeasonRankData* season = SeasonRankData::GetAvalibleSeasonRankData();
    // The piece needs a season with a highlight, and it gives way to the player's node on the
    // world tab.
    const bool isWorld = tab == "rank_world", isPiece = !isWorld && season && season->Highlight();
    rankDisplay->GetNode()->SetActive(tab == "rank_mine");
    worldrankDisplay->GetNode()->SetActive(isWorld);
    rewardInfoDisplay->GetNode()->SetActive(tab == "rank_season");
    player->SetActive(isWorld);
    piece->GetNode()->SetActive(isPiece);
    tray->SetWidth(isWorld || isPiece ? beside : alone);
    // The tray moves by half of what its width changes. Narrow, that is (1240 - 1840) / 2 = -300,
    // and at full width it is 0. Measured from its centre, the left edge stays at -920 in both
    // cases.
    tray->GetNode()->SetLocalPosition({float(tray->GetWidth() - alone) / 2, tray->GetNode()->GetLocalPosition().y, 0});
    if (isWorld) worldrankDisplay->InitWorldDisplayRank();
    else if (tab == "rank_season") rewardInfoDisplay->InitDisplayInfo();
    else rankDisplay->InitDisplayRank();
    if (isPiece) piece->Init(*season, tab == "rank_mine");
}

std::vector<Page::Sample> RankTirePage::GetSamples() {
    using Profile = User::Model::Profile;
    const auto fill = [this] {
        WorldRankDisplay::Board board;
        constexpr const char* names[] = {"Waffle", "ฟ้าใส", "도토리", "小河", "Captain Buttercup of the Seven Seas", "Pip", "Jo", "Mika"};
        // The scores fall by 420 from 3860 to 920, and Order counts from 0 as on a real board.
        for (std::int32_t i = 0; i < 8; ++i)
            board.push_back({.Order = i,
                             .Score = 3860 - i * 420,
                             .Profile = Bucket::Profile::View(Profile{.PlayerID = "world-" + std::to_string(i), .DisplayName = names[i]})});
        worldrankDisplay->Show("rank", board);
    };
    const auto world = [this, fill] {
        tab = "rank_world";
        // Show reloads a list whose callbacks are set in Load, so the board is filled half a
        // second later, when the page has had time to open the tab.
        Service::Timmer::Wait(0.5f, GetNode(), fill);
    };
    return {{"", [] {}}, {"season", [this] { tab = "rank_season"; }}, {"world", world}};
}
