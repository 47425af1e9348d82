/*
 * Lets the player choose a display name. A change in the field runs OnCheckLenghtName, which cuts
 * the text to the widest allowed and updates the rule, the button and the plate.
 * OnEnterDisplayname then hands the name to IsVerifyDisplayname, which answers through one of two
 * callbacks: accepted closes the page and tells its opener, refused shows why and frees the
 * button.
 */
#include "screens/account/RenamePage.h"

#include "core/Utf8.h"
#include "foundation/text/String.h"
#include "foundation/time/Timmer.h"
#include "gamedata/language/KeywordBanned.h"
#include "gamedata/language/LanguageTools.h"
#include "player/api/BucketSocial.h"
#include "player/views/PlayerEntity.h"
#include "player/views/Profile.h"
#include "screens/shared/CharacterPreview.h"

namespace {

constexpr std::size_t shortestName = 3;

// Chinese characters count double: two Latin letters and one Chinese character make 4.
int WidthOf(std::string_view name) {
    int width = 0;
    for (const char32_t letter : core::ToCodePoints(name)) width += Service::String::CheckCharIsChinese(letter) ? 2 : 1;
    return width;
}
// Symbols are taken out first, so they don't help a name reach three characters.
bool IsLongEnough(const std::string& name) {
    return core::ToCodePoints(Service::String::RemoveSymbolCharater(name)).size() >= shortestName;
}

}  // namespace

RenamePage* RenamePage::OpenPage(Told callback) {
    RenamePage* page = Screen::OpenPage();
    if (page) page->m_callback = std::move(callback);
    return page;
}

void RenamePage::OnInit() {
    OnSendToTop();
    ui_btnEnterDisplayName->isBusy = false;
    // Nothing has been typed yet, so this sets the rule, button and width for the text that is
    // there.
    OnCheckLenghtName();
    ui_inputEnterDisplayname->entry->Select();
    if (!Owner::User) return;
    lb_level->text = std::to_string(Owner::User->Profile->Lv().Level);
    const auto hero = Owner::User->PlayerEntity->CharacterDefault();
    if (CharacterPreview* preview = hero && hero.Avalible() ? CharacterPreview::Start(hero, *img_hero, -1) : nullptr)
        preview->SetParentDestory(GetNode());
}

void RenamePage::OnCheckLenghtName() {
    const std::string typed = ui_inputEnterDisplayname->GetText(), name = ValidateLenghtName(typed);
    // The second call ends it: a name that was cut fits and comes back unchanged.
    if (name != typed) return ui_inputEnterDisplayname->SetText(name);  // which calls this function again
    ui_inputEnterDisplayname->ShowRule(IsLongEnough(name));
    ui_btnEnterDisplayName->isEnabled = IsLongEnough(name);
    lb_plate->text = Service::String::RemoveSymbolCharater(name);
    lb_width->text = std::to_string(WidthOf(name)) + " / " + std::to_string(widestName);
}

void RenamePage::OnEnterDisplayname() {
    ui_btnEnterDisplayName->isBusy = true;
    const Told accepted = [this](const std::string& name) {
        onClose();
        if (m_callback) m_callback(name);
    };
    const Told refused = [this](const std::string& why) {
        ui_btnEnterDisplayName->isBusy = false;
        ui_inputEnterDisplayname->Awake(why);
    };
    IsVerifyDisplayname(ui_inputEnterDisplayname->GetText(), engine::Bound(this, accepted), engine::Bound(this, refused));
}

// Goes from local checks to the server: length, then the player's present name, which needs no
// change, then banned words, and at last the request. What is passed on is the name without
// symbols, not the text as typed.
void RenamePage::IsVerifyDisplayname(const std::string& typed, Told accepted, Told refused) {
    const std::string name = Service::String::RemoveSymbolCharater(typed);
    if (!IsLongEnough(name)) return refused(LanguageTools::LoadName("fail_atleast"));
    if (Owner::User && Owner::User->Profile->DisplayName() == name) return accepted(name);
    KeywordBanned::IsVerify(name, [name, accepted = std::move(accepted), refused = std::move(refused)](const auto& banned) {
        if (banned) return refused(LanguageTools::LoadName("fail_censor", *banned));
        Bucket::Profile::ChangeDisplayName(name, [name, accepted, refused](bool isChanged, GameApi::ErrorCode error) {
            if (isChanged) return accepted(name);
            refused(LanguageTools::LoadName(error == GameApi::ErrorCode::NameNotAvailable ? "fail_used" : "fail_noanswer"));
        });
    });
}

std::string RenamePage::ValidateLenghtName(std::string_view name) {
    std::u32string kept;
    int width = 0;
    for (const char32_t letter : core::ToCodePoints(name)) {
        width += Service::String::CheckCharIsChinese(letter) ? 2 : 1;
        // Stops at the first letter that doesn't fit, so the result is a beginning of the name.
        // With a limit of 5, three Chinese characters reach 6 and are cut to two, 4 wide.
        if (width > widestName) break;
        kept += letter;
    }
    return core::ToUtf8(kept);
}

std::vector<Page::Sample> RenamePage::GetSamples() {
    const auto type = [this](bool isTaken) {
        Service::Timmer::Wait(0.2f, GetNode(), [this, isTaken] {
            ui_inputEnterDisplayname->SetText("Mochi");
            // After SetText, whose change would hide the error.
            if (isTaken) ui_inputEnterDisplayname->Awake(LanguageTools::LoadName("fail_used"));
        });
    };
    return {{"", [type] { type(false); }}, {"taken", [type] { type(true); }}};
}
