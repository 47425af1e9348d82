// A greeting with a link to the game's community, shown once on each phone.
#pragma once
#include <functional>
#include <string>

#include "ui/Screen.h"

class WelcomeMessagePage : public Screen<WelcomeMessagePage> {
public:
    static constexpr std::string_view source = "pages/WelcomMessagePage";

    engine::Ref<engine::Node> t_popup;
    std::string communityAddress;  // of the deployment; none: there is no greeting

    static inline std::function<void()> callback_onclose;

    static WelcomeMessagePage* OpenPage(std::function<void()> callback);
    void OnInit() override;
    std::vector<Sample> GetSamples() override;
    void OnAccept();
    void OnJoinCommu();

    struct Tools {  // for a page that shows the greeting among other things
        engine::Ref<WelcomeMessagePage> master;
        void initTools(WelcomeMessagePage&);
        void Accept();
    };
    Tools tools;

    FIELDS_AFTER(Page, t_popup, communityAddress);
    CALLS_AFTER(Page, OnAccept, OnJoinCommu);

private:
    void Close();
};
