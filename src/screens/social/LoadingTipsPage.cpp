/*
 * Puts one random tip for the player's level on a loading curtain. Open builds a panel from a
 * template and sets the text at once, while a routine brings the picture later; Close takes the
 * panel off. The shared Instant keeps it to one panel at a time.
 */
#include "screens/social/LoadingTipsPage.h"

#include "engine/Random.h"
#include "engine/Template.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/manual/ManualData.h"
#include "player/views/Progression.h"
#include "screens/social/ExampleScene.h"
#include "ui/overlays/LoadingPage.h"

void LoadingTipsPage::Open(LoadingPage& curtain) {
    const std::int32_t level = Owner::User ? Owner::User->Progression->Lv().Level : 1;
    const ManualData* tip = engine::AnyOf(ManualData::GetLoadingTips(level));
    const auto* sample = engine::Load<engine::Template>(source);
    if (Instant || !tip || !sample) return;
    engine::Node* node = engine::Instantiate(sample);
    node->SetParent(curtain.GetNode(), false);
    Instant = node->Get<LoadingTipsPage>();
    // Hidden until Draw has a picture, and left hidden if there is none.
    Instant->ui_imgTips->GetNode()->SetActive(false);
    Instant->Run(Instant->Draw(tip->m_ExampleUrl));
    Instant->lb_description->text = LanguageTools::LoadDescription(tip->ID);
    curtain.OnMergeNewPanelWithPage();
}

engine::Routine LoadingTipsPage::Draw(std::string example) {
    // Uses the part after the last slash. Without a slash, npos + 1 wraps to 0 and the whole text
    // is taken.
    co_await ExampleScene::ShowStill(example.substr(example.rfind('/') + 1), *ui_imgTips, picture);
    ui_imgTips->GetNode()->SetActive(bool(picture));
}

void LoadingTipsPage::Close() {
    if (Instant) LoadingPage::TakeOff(*Instant->GetNode());
}
