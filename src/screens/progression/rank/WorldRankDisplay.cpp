/*
 * Loads a board by its key and shows the chosen player beside it. Load empties the list, selects
 * the player's own entry and asks the server; Show then puts the answer in place.
 * OnSelectCharacter shows what the board knows at once and the hero when that player's data
 * arrives. Both requests carry a number, so an answer that has been overtaken by a newer request
 * is dropped.
 */
#include "screens/progression/rank/WorldRankDisplay.h"

#include "gamedata/language/LanguageTools.h"
#include "player/api/BucketAuthen.h"
#include "player/api/BucketUserData.h"
#include "player/views/PlayerEntity.h"
#include "player/views/Stat.h"
#include "screens/shared/profile/AvatarProfileData.h"

void WorldRankDisplay::Load(const std::string& key) {
    board.clear();
    currentTap = key;
    t_noData->text = "";
    t_loading->SetActive(true);
    reuse->OnGetNumberOfRow = [this](auto&) { return std::int32_t(board.size()); };
    reuse->OnItemForRowAtIndex = [this](auto&, engine::Node& node, std::int32_t index) {
        auto* row = node.Get<WorldRankRow>();
        // The index fits because the row count is the board's size, and both places that change
        // the board reload the list afterwards.
        const Record& record = board[std::size_t(index)];
        row->SetLeaderBoardDetail(record, currentTap == "rank");
        node.Get<engine::Piece>()->ring = record.Profile.PlayerID() == currentSelectPlayerId ? 8 : 0;
    };
    reuse->ReloadData();
    obj_selfInLeaderboard->SetLeaderBoardDetail(Own(), currentTap == "rank");
    OnSelectCharacter(Owner::User->Profile->PlayerID());
    // The number is raised as the callback is made, before the request goes out. If wins are asked
    // for as 1 and knockouts as 2, a late answer to 1 no longer equals boardAsked and is ignored.
    const auto answer = [this, key, asked = ++boardAsked](const std::optional<Board>& found) {
        if (asked == boardAsked) Show(key, found);
    };
    // Without a login the callback gets no board at all, which Show treats like a server that
    // didn't answer.
    Bucket::Authen::isLogined() ? Bucket::Friend::GetLeaderBoard(key, engine::Bound(this, answer)) : answer({});
}

void WorldRankDisplay::Show(const std::string& key, const std::optional<Board>& answer) {
    currentTap = key;
    board = answer.value_or(Board());
    t_loading->SetActive(false);
    // No answer and an empty board have different texts; a filled board clears the label.
    t_noData->text = !answer ? LanguageTools::LoadName("rank_noboard") : board.empty() ? LanguageTools::LoadName("rank_nobody") : "";
    reuse->ReloadData();
    reuse->MoveToIndex(0);
    obj_selfInLeaderboard->SetLeaderBoardDetail(Own(), currentTap == "rank");
    // Load selected the player while the board was empty, so the detail had no place yet. It is
    // written again now, unless another player has been chosen since.
    if (currentSelectPlayerId == Owner::User->Profile->PlayerID()) obj_characterDetail->SetLeaderBoardDetail(Own(), currentTap == "rank");
}

// The player's entry on the board, or else one made of the player's own record.
WorldRankDisplay::Record WorldRankDisplay::Own() const {
    const auto& profile = *Owner::User->Profile;
    const auto found = std::ranges::find(board, profile.PlayerID(), [](const Record& each) { return each.Profile.PlayerID(); });
    if (found != board.end()) return *found;
    const auto& stat = *Owner::User->Stat;
    // A key other than the two named here falls back to rank points. Order -1 makes the row show a
    // dash for the place.
    const std::int64_t score = currentTap == "winCount" ? stat.WinCount() : currentTap == "killCount" ? stat.KillCount() : stat.RankExp();
    return {.Order = -1, .Score = score, .Profile = profile};
}

void WorldRankDisplay::OnSelectCharacter(const std::string& playerID) {
    currentSelectPlayerId = playerID;
    reuse->Update(true);
    // Raised before the early returns, so that choosing oneself also cancels an answer still on
    // its way for somebody else.
    const std::uint32_t asked = ++playerAsked;
    if (playerID == Owner::User->Profile->PlayerID()) return ShowHero(Owner::User, Own());
    const auto found = std::ranges::find(board, playerID, [](const Record& each) { return each.Profile.PlayerID(); });
    if (found == board.end()) return;
    ShowHero(nullptr, *found);
    if (!Bucket::Authen::isLogined()) return;
    // The record is copied into the callback, as the board may have been replaced by the time the
    // answer comes.
    Bucket::UserData::GetOtherUserData(playerID, engine::Bound(this, [this, asked, record = *found](const auto& player) {
                                           if (asked == playerAsked && player) ShowHero(player, record);
                                       }));
}

void WorldRankDisplay::ShowHero(const std::shared_ptr<User::UserData>& player, const Record& record) {
    obj_characterDetail->SetLeaderBoardDetail(record, currentTap == "rank");
    // Without player data the face takes the hero's place, and the old hero is cleared so that it
    // isn't taken for the new choice.
    player ? hero->Show(player->PlayerEntity->CharacterDefault()) : hero->Clear();
    face->GetNode()->SetActive(!player);
    Bucket::Profile::View profile = record.Profile;
    if (!player) AvatarProfileData::SetAvatarUITexture(profile, face.Get());
}
