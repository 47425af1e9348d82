// Asks for the code of a friend's room, and joins the friend there.
//
//     JoinRoomPage::Open({});                                     // over the menu
//     JoinRoomPage::Open([](const std::string& code) { ... });    // the caller handles the code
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
    std::string typed;  // the text to begin with
};
