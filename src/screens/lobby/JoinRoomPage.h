// The code of a friend's room: whoever types it joins him there.
//
//     JoinRoomPage::Open({});                                     // over the menu
//     JoinRoomPage::Open([](const std::string& code) { ... });    // somebody else does something with it
#pragma once
#include "engine/widgets/TextEntry.h"
#include "ui/Screen.h"

namespace online {
struct OperationResponse;
}

class JoinRoomPage : public Screen<JoinRoomPage> {
public:
    static constexpr std::string_view source = "pages/JoinRoomPage";
    using Join = std::function<void(const std::string& code)>;

    engine::Ref<engine::TextEntry> input_code;
    engine::Ref<engine::Node> error, field;

    static JoinRoomPage* Open(Join);
    static void DiractJoin(const std::string& key);

    void OnInit() override;
    void Step() override;
    void OnType();
    void OnJoinRoom();
    FIELDS_AFTER(Page, input_code, error, field);
    CALLS_AFTER(Page, OnType, OnJoinRoom);

private:
    static JoinRoomPage* TypeAgain(const std::string& key, const online::OperationResponse&);
    Join join;
    std::string typed;  // before
};
