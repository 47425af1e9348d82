#include "player/tools/UtilsMatchHistory.h"

#include "player/UserData.h"

OwnerTools::ObjectUtility* UtilsMatchHistory::Initialize(User::UserData& user) {
    user.OnUpdateRaw.push_back([this] { Trim(); });
    return ObjectUtility::Initialize(user);
}

void UtilsMatchHistory::Trim() {
    auto& matches = m_userProperty().GameData.Record.MatchHistory;
    if (matches.size() <= kept) return;
    std::ranges::stable_sort(matches, std::greater{}, &User::Model::MatchHistory::DateTime);
    matches.resize(kept);
}
