/*
 * Writes one board record into a row's labels and pictures, and passes a tap on to the display
 * above it.
 */
#include "screens/progression/rank/WorldRankRow.h"

#include "engine/widgets/Written.h"
#include "foundation/text/function_string.h"
#include "gamedata/progress/RankData.h"
#include "screens/progression/rank/WorldRankDisplay.h"
#include "screens/shared/profile/AvatarProfileData.h"

void WorldRankRow::SetLeaderBoardDetail(const Bucket::Friend::LeaderBoardData& player, bool isRank) {
    static constexpr const char* medals[] = {"rank-gold", "rank-silver", "rank-bronze"};
    // Orders 0 to 2 are both the medal places and the indexes into medals: Order 1 shows "2" with
    // rank-silver. Order -1 fails the test, so it never reaches the array.
    const bool isFirst = player.Order >= 0 && player.Order < 3;
    playerID = player.Profile.PlayerID();
    worldrank->text = player.Order < 0 ? "–" : std::to_string(player.Order + 1);
    rankframe->color.a = isFirst ? 1 : 0;
    if (isFirst) rankframe->paint = engine::Load<engine::Paint>(medals[player.Order]);
    engine::ShowWritten(*playerName, player.Profile.DisplayName());
    point->text = function_string::WithGroups(player.Score);
    // The picture is optional, and a row built without one skips it.
    if (imgprofile) {
        Bucket::Profile::View face = player.Profile;
        AvatarProfileData::SetAvatarUITexture(face, imgprofile.Get());
    }
    // On the other boards the score counts wins or knockouts, which would name a wrong rank.
    const RankData* rank = isRank ? RankData::GetRank(std::int32_t(player.Score)) : nullptr;
    rankicon->GetNode()->SetActive(rank);
    rankname->text = rank ? rank->RankDisplayName() : "";
    if (rank) rankicon->texture = rank->Icon();
}

// The row must lie below a WorldRankDisplay in the tree, since that is where the tap goes.
void WorldRankRow::OnSelect() { GetNode()->GetAbove<WorldRankDisplay>()->OnSelectCharacter(playerID); }
