/*
 * Counts in the tree of the user's Record view and reads from it. Changes reach only that tree at
 * first; the OnUpdateRaw callback writes it into the record as JSON. Paths of a match get their
 * hero and mode from ReplacePath and then go the same way as all others.
 */
#include "player/tools/UtilsMemo.h"

#include "core/Letters.h"
#include "foundation/text/String.h"
#include "player/UserData.h"
#include "player/record/UserProperty.h"
#include "player/views/Record.h"

OwnerTools::ObjectUtility* UtilsMemo::Initialize(User::UserData& user) {
    user.OnUpdateRaw.push_back([&user] { user.m_userproperty->GameData.Record.Memo.text = user.Record->Memo.PassToJson(); });
    return ObjectUtility::Initialize(user);
}

const Service::Formula& UtilsMemo::Memo() const { return m_userData->Record->Memo; }
double UtilsMemo::GetMemoValue(Path path) const { return Memo().GetSubPath(path)->Value; }

void UtilsMemo::AddMemo(Path path, double value) {
    modify();
    m_userData->Record->Memo.RelativeSubPath(core::ToLower(path), value);
}
void UtilsMemo::SetMemo(Path path, double value) {
    modify();
    if (const auto counter = Memo().GetSubPath(path); counter->isHave) counter->SetValue(value);
}
void UtilsMemo::KeepMaxMemo(Path path, double value) {
    const auto counter = Memo().GetSubPath(path);
    // With 7 stored, 5 and 7 change nothing and do not mark the record as modified, while 9
    // replaces it.
    if (!counter->isHave || counter->Value >= value) return;
    modify();
    counter->SetValue(value);
}

void UtilsMemo::AddArenaMemo(Path path, std::string_view key, double value, std::string_view characterID, std::string_view modeID) {
    // The key is added after the replacing and without a slash, so the path has to end with one.
    AddMemo(ReplacePath(path, characterID, modeID).append(key), value);
}
void UtilsMemo::KeepMaxArenaMemo(Path path, std::string_view key, double value, std::string_view characterID, std::string_view modeID) {
    // Put in small letters here, because KeepMaxMemo looks the path up as it is given, while
    // AddMemo converts it itself.
    KeepMaxMemo(core::ToLower(ReplacePath(path, characterID, modeID).append(key)), value);
}

std::string UtilsMemo::ReplacePath(Path path, std::string_view characterID, std::string_view modeID) {
    std::string filled(path);
    // The present match is asked for only when an ID is missing. It is kept in a variable because
    // the views below may point into it.
    const Place match = characterID.empty() || modeID.empty() ? presentMatch() : Place();
    const std::string_view character = characterID.empty() ? match.characterID : characterID, mode = modeID.empty() ? match.modeID : modeID;
    // An ID that is still empty leaves its placeholder in the path: "arena/@character/@mode/" with
    // cha_0 and no mode becomes "arena/cha_0/@mode/".
    if (!character.empty()) Service::String::ReplaceAll(filled, "@character", character);
    if (!mode.empty()) Service::String::ReplaceAll(filled, "@mode", mode);
    return filled;
}

void UtilsMemo::AddDictDefine(const std::string& name, const Texts& values) {
    if (!Dict_MemoDefine.Find(name)) Dict_MemoDefine[name] = values;
}
const UtilsMemo::Texts& UtilsMemo::GetDictDefine(std::string_view name) const {
    // Static, because the caller gets a reference that must outlive this call.
    static const Texts nothing{""};
    const Texts* values = Dict_MemoDefine.Find(name);
    return values ? *values : nothing;
}
