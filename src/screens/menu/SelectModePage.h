// Every mode as a card: for fun, for practice, or by the code of a friend's room. Play, practice and the panel apply to the card in
// the middle; the arrows turn the cards.
#pragma once
#include "engine/motion/Tweens.h"
#include "screens/menu/ModeMore.h"
#include "screens/menu/SelectModeObj.h"
#include "ui/Screen.h"

class SelectModePage : public Screen<SelectModePage> {
public:
    static constexpr std::string_view source = "pages/SelectModePage";

    engine::Ref<engine::Node> cards;
    engine::Ref<SelectModeObj> selectModeSlot;
    engine::Ref<ModeMore> more;
    engine::Ref<engine::TweenPosition> toMiddle;  // of the cards, while the panel is closed
    engine::Ref<engine::Node> btn_practice;
    engine::Ref<engine::Label> note;  // which kind of match Play is
    std::vector<engine::Ref<SelectModeObj>> modeObjs;  // the free-for-all, then the others

    void OnInit() override;
    std::vector<Sample> GetSamples() override {
        return {{}, {"closed", [this] { engine::Later(this, [this] { OnCloseModeMore(); }); }}};
    }
    void SelectMode(SelectModeObj&);
    void Play(const std::string& modeID);

    void OnLeft() { Turn(-1); }
    void OnRight() { Turn(1); }
    void OnJoinRoom();
    void OnPractice();
    void OpenJoinRoomPage();
    void OnOpenModeMore();
    void OnCloseModeMore();

    FIELDS_AFTER(Page, cards, selectModeSlot, more, toMiddle, btn_practice, note);
    CALLS_AFTER(Page, OnLeft, OnRight, OnJoinRoom, OnPractice, OpenJoinRoomPage, OnOpenModeMore, OnCloseModeMore);

private:
    void Fill();
    void Place(bool isAtOnce);
    void Turn(std::int32_t steps);
    void Start(const std::string& modeID, bool isPractice);
    std::int32_t current = 0;  // in the middle
};
