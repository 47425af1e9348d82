// The board after made-up matches: won, also in a party, and lost, with a new level, a streak, twelve rewards, and six players who
// may go on.
#include "gamedata/shop/ItemBagData.h"
#include "match/room/PlayingRoom.h"
#include "player/views/Progression.h"
#include "screens/hud/SamplePlayers.h"
#include "screens/hud/end/SummaryBoardPage.h"

namespace {

using EndgameRewardData = GameReward::Endgame::EndgameRewardData;
using GameResource::ResourceType;
using Level = ProgressSystem::LevelData;

// Builds a complete result without a match. count is the number of rewards in all, resources
// included. A player must be seated before the call, since the hero's ID is read from
// PlayingData::player.
EndgameRewardData MakeReward(std::size_t count, std::int32_t experience) {
    EndgameRewardData made;
    made.Match.launchMode = LaunchMode::Find(LaunchMode::LaunchType::COMPETE);
    made.CharacterID = PlayingData::player->playingInfo().playingCompact.Stored().CharacterID;
    made.isCharacterExp = made.isBlessing = true;
    made.AllRampagePoints = 1250;
    made.Previous.Exp = Owner::User ? Owner::User->Progression->Exp() : 250;
    made.Previous.RankExp = 1240;
    made.Resources = {{ResourceType::Coin, 150}, {ResourceType::Exp, experience}, {ResourceType::CharacterExp, 40}};
    // The three resources count too: a count of 6 leaves room for three items and 12 for nine, as
    // far as the table has so many.
    for (const auto* item : ItemBag::ItemBagData::ItemBagDatas.All())
        if (made.Resources.size() + made.ItemBag.size() < count) made.ItemBag.emplace_back(*item, 3);
    made.ProgressReward.RankExp = 25;
    made.ProgressReward.BattlePass = 15;
    // It starts from the same Exp that Previous holds, so the board's old and new levels fit
    // together.
    made.ProgressReward.LvPlayer = Level::UpdateExp(made.Previous.Exp, experience, ProgressSystem::ProgressType::player);
    made.ProgressReward.LvCharacter = Level::UpdateExp(120, 40, ProgressSystem::ProgressType::character);
    return made;
}

}  // namespace

std::vector<Page::Sample> SummaryBoardPage::GetSamples() {
    const auto after = [this](std::int32_t winner, std::size_t rewards, bool isAtPlayers, std::int32_t players) {
        // The arguments are copied, because the sample runs long after this call has returned.
        return [=, this] {
            // This comes before MakeReward, which needs the seated player.
            SeatSamplePlayers(players);
            PlayingRoom::SetRoomState(RoomPlayingState::GameOver);
            m_reward = MakeReward(rewards, 80);
            m_winnerTeam = winner;
            isPlayersFirst = isAtPlayers;
        };
    };
    // The won sample runs first and its reward is changed afterwards. In the other order won()
    // would overwrite m_reward and the changes would be lost.
    const auto inParty = [this, won = after(0, 6, false, 4)] {
        won();
        m_reward.Match.isPublic = false;
        m_reward.ProgressReward.RankExp = 0;
    };
    return {{"won", after(0, 6, false, 4)},
            {"party", inParty},
            {"lost", after(2, 12, false, 4)},
            {"players", after(0, 6, true, 4)},
            {"six", after(1, 6, true, 6)}};
}
