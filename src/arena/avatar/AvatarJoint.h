// Where accessories hang from a hero: one joint for each attachment point of the skeleton, offset as the database
// "characterjoint" says.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/Node.h"
#include "gamedata/store/StoreAnimation.h"

class AvatarBody;

class AvatarJoint : public engine::Behaviour {
public:
    using avatarbody = StoreAnimation::avatarbody;

    struct AvatarJointData {
        avatarbody body{};
        engine::Ref<engine::Node> Joint;
        std::int32_t up = 0;  // how many levels above the point it hangs
        FIELDS(body, Joint, up);
    };
    std::vector<AvatarJointData> AvatarJointDatas;
    bool isNormalize = false;

    static AvatarJoint* Setup(AvatarBody&, bool isNormalize);  // creates a set below this body
    void Init(AvatarBody&);
    void Normalize();  // replaces the authored nodes by bare ones
    void Des();

    void LoadByLocal();
    void SaveToLocal() const;  // until the game ends

    void RefreshJoint(const AvatarJointData&, bool isReset);
    void UpJoint(AvatarJointData&);
    void OnReset(AvatarJointData&, bool isReposition);
    void ResetAll(bool isReposition);

    engine::Node* Find(std::string_view name) const;  // "f_head"
    engine::Node* Find(avatarbody) const;
    static engine::Node* GetRoot(std::int32_t levels, engine::Node*);

    // Tags in the names of model nodes: "hat_pfwing_2" carries "wing".
    struct Perfix {
        struct ContsKey {
            static constexpr std::string_view singleface = "singleface", wing = "wing", antenna = "antenna", colth = "colth",
                                              unchange = "unchange";
        };
        static std::vector<std::string> GetPerfixs(const engine::Node*);
        static bool IsHasPerfixs(const engine::Node*, std::string_view key);
    };

    FIELDS_AFTER(engine::Behaviour, AvatarJointDatas, isNormalize);

private:
    engine::Ref<AvatarBody> avatarBody;
};
