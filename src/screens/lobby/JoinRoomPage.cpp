#include "screens/lobby/JoinRoomPage.h"

#include "engine/motion/Moves.h"
#include "foundation/sound/Sound.h"
#include "gamedata/language/LanguageTools.h"
#include "screens/flow/ErrorHandle.h"
#include "screens/lobby/RoomCode.h"
#include "screens/menu/MainMenuPage.h"
#include "screens/menu/Playzone.h"

JoinRoomPage* JoinRoomPage::Open(Join action) {
    Sound::Play(Sound::Playlist().sfx_paper());
    JoinRoomPage* page = OpenPage();
    if (page) page->join = action ? std::move(action) : DiractJoin;
    return page;
}

void JoinRoomPage::OnInit() {
    error->SetActive(false);
    input_code->hint = LanguageTools::LoadName("room_code_hint");
    input_code->SetText(typed);
    input_code->Select();
}

// Escape is checked here, since the field would swallow it. If the field still has the cursor, Escape has closed a message over it.
void JoinRoomPage::Step() {
    if (engine::IsKeyPressed(engine::Key::escape) && !engine::TextEntry::Selected()) ClosePage();
}

void JoinRoomPage::OnType() {
    const std::string& typed = input_code->GetText();
    if (const std::string code = RoomCode(typed); code != typed) input_code->SetText(code);
}

void JoinRoomPage::OnJoinRoom() {
    const std::string code = RoomCode(input_code->GetText());
    if (code.empty()) {
        error->SetActive(true);
        engine::ShakeScale(field.Get(), {0.15f, 0.15f, 0.15f}, 0.25f);
        input_code->Select();  // the tap on "Join" has taken the cursor away
        return;
    }
    ClosePage();
    if (!join) join = DiractJoin;
    join(code);
}

// After a code that leads nowhere: opens the page with that code again, and the reason over it.
JoinRoomPage* JoinRoomPage::TypeAgain(const std::string& key, const online::OperationResponse& refusal) {
    JoinRoomPage* page = Open({});
    if (!page) return nullptr;
    page->typed = key;
    Service::Timmer::Wait(0.3f, page->GetNode(), [refusal] { ErrorHandle::Photon::ConnectError(refusal); });  // the page is open
    return page;
}

void JoinRoomPage::DiractJoin(const std::string& key) {
    constexpr float untilTheMenuIsBack = 1.2f;
    Playzone::OnGotoWaittingRoom({.roomname = key,
                                  .joinType = JoinType::joinbyroomname,
                                  .permission = RoomPermission::Public,
                                  .launchType = LaunchMode::LaunchType::CASUAL,
                                  .failure = [key](const online::OperationResponse& refusal) {
                                      Service::Timmer::Wait(untilTheMenuIsBack, [key, refusal] {
                                          MainMenuPage::LeaveMenu([key, refusal] { return TypeAgain(key, refusal); });
                                      });
                                  }});
}
