#include "match/view/MatchView.h"

MatchView& MatchView::Get() {
    static MatchView view;
    return view;
}
