// The tree of counters that missions and achievements measure: "meta/social/vote", "arena/cha_0/mode_ffa/win".
//
//     Owner::Tools()->Memo->AddMemo("meta/social/vote", 1);
//
// Paths are stored in small letters and read exactly as they are given.
#pragma once
#include <string_view>
#include <vector>

#include "core/Above.h"
#include "core/Fields.h"
#include "player/OwnerTools.h"
#include "player/tools/MemoKey.h"

namespace Service {
class Formula;
}

class UtilsMemo : public OwnerTools::ObjectUtility {
public:
    using Path = std::string_view;
    using Texts = std::vector<std::string>;

    ObjectUtility* Initialize(User::UserData&) override;

    const Service::Formula& Memo() const;
    double GetMemoValue(Path) const;  // 0 when it was never counted
    void AddMemo(Path, double value);
    void SetMemo(Path, double value);      // only where there is a number
    void KeepMaxMemo(Path, double value);  // likewise

    // Below "@character" and "@mode", which stand for those of the present match unless they are given.
    void AddArenaMemo(Path, std::string_view key, double value, std::string_view characterID = {}, std::string_view modeID = {});
    void KeepMaxArenaMemo(Path, std::string_view key, double value, std::string_view characterID = {}, std::string_view modeID = {});
    static std::string ReplacePath(Path, std::string_view characterID = {}, std::string_view modeID = {});

    struct Place {
        std::string characterID, modeID;
    };
    static inline core::Above<Place()> presentMatch;

    // Lists that paths name: "arena/cha_0/action/hit/@swords".
    void AddDictDefine(const std::string& name, const Texts& values);  // the first one of a name stays
    const Texts& GetDictDefine(std::string_view name) const;           // one empty text when there is none

private:
    core::Dict<Texts> Dict_MemoDefine;
};
