// The fifty best players of the world: by rank points, by wins, by knockouts. A tap on one shows that player's hero beside the list.
// The player's own row is below it, even when the server doesn't answer.
#pragma once
#include "engine/widgets/Button.h"
#include "player/UserData.h"
#include "screens/progression/rank/WorldRankRow.h"
#include "screens/shared/HeroOnBlock.h"
#include "ui/lists/Choice.h"
#include "ui/lists/ReuseScrollView.h"

class WorldRankDisplay : public engine::Behaviour {
public:
    using Record = Bucket::Friend::LeaderBoardData;
    using Board = std::vector<Record>;

    engine::Ref<Choice> ofPoints;  // the first of the buttons above
    engine::Ref<ReuseScrollView> reuse;
    engine::Ref<engine::Node> t_loading;
    engine::Ref<engine::Label> t_noData;
    engine::Ref<WorldRankRow> obj_selfInLeaderboard, obj_characterDetail;
    engine::Ref<HeroOnBlock> hero;
    engine::Ref<engine::Image> face;  // in the hero's place while it isn't known which one the player uses

    void InitWorldDisplayRank() {
        ofPoints->Choose();
        Load("rank");
    }
    void Load(const std::string& key);  // "rank", "winCount", "killCount"
    void OnLoad(const engine::Cause& tapped) { Load(tapped.text); }
    void OnSelectCharacter(const std::string& playerID);
    void Show(const std::string& key, const std::optional<Board>&);  // none: no answer
    FIELDS_AFTER(engine::Behaviour, ofPoints, reuse, t_loading, t_noData, obj_selfInLeaderboard, obj_characterDetail, hero, face);
    CALLS(OnLoad);

private:
    Record Own() const;
    void ShowHero(const std::shared_ptr<User::UserData>&, const Record&);

    Board board;
    std::string currentTap, currentSelectPlayerId;
    std::uint32_t boardAsked = 0, playerAsked = 0;  // only the last answer counts
};
