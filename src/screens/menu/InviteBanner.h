// A friend's invitation on the menu: it stays for half a minute, and each is shown only once.
#pragma once
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"

namespace PlayingCompact {
struct PreparingData;
}

class InviteBanner : public engine::Behaviour {
public:
    static constexpr float timeDuration = 30;  // seconds

    engine::Ref<engine::Node> root;
    engine::Ref<engine::Image> img_time;  // how much of it is left
    engine::Ref<engine::Label> lb_name;

    void InitInvite();
    // The time is that of the server, in seconds. An invitation that is too old, or was seen before, is ignored.
    void NewInvite(const std::string& name, const std::string& key, const std::string& id, std::int64_t sentAt,
                   std::shared_ptr<PlayingCompact::PreparingData>);
    void CloseInvite();
    void OnEnterInvite();

    void Step() override;
    FIELDS_AFTER(engine::Behaviour, root, img_time, lb_name);
    CALLS(OnEnterInvite, CloseInvite);

private:
    std::string unikey, invitekey;
    std::shared_ptr<PlayingCompact::PreparingData> invitepreparing;
    std::vector<std::string> cliamkeys;  // seen before
    float timeInvite = 0;                // seconds left
};
