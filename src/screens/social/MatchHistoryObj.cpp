/*
 * Fills one row of the match history from a stored match. The mode, the title and the hero are
 * looked up by ID in the game data, and the row does without those it can't find.
 */
#include "screens/social/MatchHistoryObj.h"

#include <algorithm>

#include "foundation/text/function_string.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/match/PlayModeData.h"
#include "gamedata/store/Store.h"
#include "screens/social/LocalDate.h"

void MatchHistoryObj::Init(const User::Model::MatchHistory& match) {
    result->paint = engine::Load<engine::Paint>(match.Win ? "leaf" : "slate");
    won->SetActive(match.Win);
    lost->SetActive(!match.Win);
    const PlayModeData* played = PlayModeData::GetPlayModeData(match.Mode);
    // A mode without a row shows its stored ID instead of a name.
    mode->text = played ? played->Name() : match.Mode;
    date->text = LanguageTools::LoadName(match.Win ? "profile_won" : "profile_lost") + " · " + LocalDate::Day(match.DateTime);
    date->color = engine::Load<engine::Paint>(match.Win ? "good" : "faded")->face;
    rampage->text = function_string::WithGroups(match.Rampage);

    const auto& titles = Store::Game().MvpDatas;
    const auto won = std::ranges::find(titles, match.Mvp, &MatchLooks::MvpData::ID);
    // The title and the hero are set for both cases, found or not, so a row that is filled again
    // shows nothing of its last match.
    mvp->GetNode()->SetActive(won != titles.end());
    title->text = won == titles.end() ? "" : LanguageTools::LoadName(won->ID);
    if (won != titles.end()) mvp->texture = won->Icon;
    const Character::CharacterData* played_by = Character::CharacterData::GetCharacterData(match.CharacterID);
    hero->GetNode()->SetActive(played_by);
    if (played_by) hero->texture = played_by->CharacterAvatar();
}
