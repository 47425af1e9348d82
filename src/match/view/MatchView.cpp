/*
 * Holds the one MatchView and the one MatchDoors, each made on first use.
 */
#include "match/view/MatchView.h"

#include "match/view/MatchDoors.h"

MatchView& MatchView::Get() {
    static MatchView view;
    return view;
}

MatchDoors& MatchDoors::Get() {
    static MatchDoors doors;
    return doors;
}
