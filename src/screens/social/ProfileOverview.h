// What a player is proud of: rank, titles won after matches, favourite heroes, records.
#pragma once
#include "engine/widgets/Grid.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Piece.h"

namespace User {
class UserData;
}

// A title; the higher its column, the more often it was won.
class TitleColumn : public engine::Behaviour {
public:
    engine::Ref<engine::Piece> bar;
    engine::Ref<engine::Label> count;
    engine::Ref<engine::Image> icon;
    std::string name;

    void Tell();  // its name, above all of them
    FIELDS_AFTER(engine::Behaviour, bar, count, icon);
    CALLS(Tell);
};

class ProfileOverview : public engine::Behaviour {
public:
    struct Record {
        engine::Ref<engine::Image> ui_imgRank;
        engine::Ref<engine::Label> ui_txtRank, ui_txtRankPoint, ui_txtGame, ui_txtWins, ui_txtVote;
        std::vector<engine::Ref<engine::Label>> ui_txtRecords;  // best feats, wins in a row, perfect wins, clean sweeps
        FIELDS(ui_imgRank, ui_txtRank, ui_txtRankPoint, ui_txtGame, ui_txtWins, ui_txtVote, ui_txtRecords);
    };
    Record record;
    std::vector<engine::Ref<engine::Image>> ui_imgMosts;  // each in a frame of its own
    engine::Ref<engine::Label> bestTitle;
    engine::Ref<engine::Grid> titles;
    engine::Ref<TitleColumn> title;

    void Init(User::UserData&);
    void Step() override;
    FIELDS_AFTER(engine::Behaviour, record, ui_imgMosts, bestTitle, titles, title);

private:
    void InitRecord(User::UserData&);
    void InitMost(User::UserData&);
    void InitMvp(User::UserData&);

    struct Growing {
        engine::Ref<TitleColumn> column;
        float share;  // of the highest
    };
    std::string shown;  // the player whose votes are requested
    std::vector<Growing> growing;
    float grown = 0;
};
