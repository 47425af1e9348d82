/*
 * Fills one template with the content of a popup and picks the look that suits it. Wake keeps the
 * authored text offset and colour, from which open then works. The order in open matters: texts
 * and icon come first, then the look, then the rewards, which may overwrite header, message, count
 * and icon. The option button comes last, because it is lined up with buttons that the look has
 * already placed.
 */
#include "ui/popups/ConfirmPopup.h"

#include "engine/widgets/Grid.h"
#include "engine/widgets/Piece.h"
#include "foundation/sound/Sound.h"
#include "gamedata/language/LanguageTools.h"
#include "ui/lists/FillList.h"
#include "ui/popups/PictureBefore.h"
#include "ui/widgets/NguiService.h"

namespace {

constexpr std::size_t onOneShelf = 4;  // more cards need a taller popup, where they scroll

void SetText(engine::Label* label, std::string text) {
    if (label) label->text = std::move(text);
}

// Cards show rarity by colour and by pips.
void ShowReward(Obj& card, const PopupContent::Reward& reward) {
    constexpr std::string_view paints[] = {"common", "uncommon", "rare", "epic"};
    const int rarity = std::clamp(reward.Rarity, 0, 3);
    const engine::Asset<engine::Paint> paint(paints[rarity]);
    SetText(card.label_header.Get(), reward.Name);
    SetText(card.label_count.Get(), reward.Amount);
    if (card.icon) card.icon->texture = reward.Icon;
    if (auto* ground = dynamic_cast<engine::Piece*>(card.spr.Get())) ground->paint = paint;
    for (const auto& part : card.objs) {
        auto* pips = part ? part->GetBelow<engine::Image>(true) : nullptr;
        auto* plate = part ? part->Get<engine::Piece>() : nullptr;
        if (!pips || !plate) continue;
        // The picture holds four pips. If it is 80 wide, a pip is 20; rarity 1 then shows two
        // pips, 40 wide, and the plate loses the other 40. Both widths are worked out from the
        // current ones, so the card must arrive with its authored sizes.
        const std::int32_t pip = pips->GetWidth() / 4;
        pips->SetWidth(pip * (rarity + 1));
        plate->SetWidth(plate->GetWidth() - pip * (3 - rarity));
        if (paint) plate->color = paint->side;
    }
}

}  // namespace

void ConfirmPopup::Wake() {
    // Has to be read before PutPictureBefore overwrites this offset with one that may include the
    // picture's width.
    if (ui_imgConfirm && ui_textConfirm) anchorOffset = std::abs(ui_textConfirm->left.offset);
    if (ui_textDescription) labelcolorDescription = ui_textDescription->color;
}

std::string ConfirmPopup::GetFault() const {
    // Names each look that ShowLook and ShowRewards can load; a new look belongs here too, so that
    // a template without it is reported.
    return layout ? layout->FindMissing({"message-img", "message-txt", "message-alone", "message-bigimg", "confirm-img", "confirm-txt",
                                         "confirm-alone", "reward", "rewards", "rewards-many", "reward-gacha"})
                  : "";
}

void ConfirmPopup::open() {
    if (!content.Header.empty()) SetText(ui_textHeader.Get(), content.Header);
    ShowMessage();
    ShowIcon(content.Icon);
    ShowButton();
    Sound::Play(Type == PopupType::Reward ? Sound::Playlist().sfx_poppage : Sound::Playlist().sfx_movepage);
    ShowLook();
    if (auto* yes = content.isLoss && ui_buttonConfirm ? ui_buttonConfirm->GetNode()->Get<engine::Piece>() : nullptr)
        yes->paint = engine::Load<engine::Paint>("coral");
    ShowRewards();
    ShowOption();
}

void ConfirmPopup::ShowMessage() {
    engine::Label* label = ui_textDescription.Get();
    if (!label || content.Message.empty()) return;
    const bool hasColors = !content.ParagraphColors.empty();
    // With coloured words, the base colour goes into the text through LabelColors and the label
    // returns to its default colour. Otherwise the label itself carries the base colour.
    label->text = hasColors ? NguiService::LabelColors(content.Message, labelcolorDescription, content.ParagraphColors) : content.Message;
    label->color = hasColors ? engine::Color{} : labelcolorDescription;
}

void ConfirmPopup::ShowIcon(const engine::Asset<engine::Texture>& icon) {
    if (!ui_imgIcon) return;
    ui_imgIcon->texture = icon;
    ui_imgIcon->SetEnabled(bool(icon));
}

void ConfirmPopup::ShowButton() {
    PutPictureBefore(ui_textConfirm.Get(), ui_imgConfirm.Get(), content.ButtonIcon, anchorOffset);
    // A count shows from two upwards: 3 gives "x3", while 1 or no count clears the label.
    SetText(ui_textCount.Get(), content.Count.value_or(0) >= 2 ? 'x' + std::to_string(*content.Count) : "");
    SetText(ui_textConfirm.Get(), content.ButtonText.empty() ? LanguageTools::LoadName("ok") : content.ButtonText);
    SetText(ui_textClose.Get(), LanguageTools::LoadName("cancel"));
    if (ui_buttonConfirm && !content.isConfirmable) ui_buttonConfirm->isEnabled = false;
}

void ConfirmPopup::ShowLook() {
    // An icon outweighs the header: a question with both loads "confirm-img", with a header alone
    // "confirm-txt", and with neither "confirm-alone". Rewards get their look later, in
    // ShowRewards.
    const std::string ending = content.Icon ? "img" : content.Header.empty() ? "alone" : "txt";
    if (Type == PopupType::Message) layout->LoadLayout("message-" + ending);
    if (Type == PopupType::Confirm) layout->LoadLayout("confirm-" + ending);
    if (Type == PopupType::RewardGacha) layout->LoadLayout("reward-gacha");
    if (Type != PopupType::LargeImage) return;
    layout->LoadLayout("message-bigimg");
    if (ui_imgIcon) NguiService::UITextureFixSize(ui_imgIcon.Get(), float(ui_imgIcon->GetHeight()), 0);
}

// Makes room for a third button between the others, wherever the current look has put them.
void ConfirmPopup::ShowOption() {
    if (!content.Option || !ui_buttonOption || !ui_buttonConfirm) return;
    constexpr std::int32_t room = 820, gap = 20, widest = 370;
    SetText(ui_textOption.Get(), content.OptionText);
    ui_buttonOption->GetNode()->SetActive(true);
    std::vector<engine::Node*> row;
    // The order here is the order from left to right. The close button is found through its label,
    // and hidden buttons take no space. The option button was just activated, so the row has at
    // least one entry and the division by count is defined.
    for (const engine::Button* button :
         {ui_textClose ? ui_textClose->GetNode()->GetAbove<engine::Button>() : nullptr, ui_buttonOption.Get(), ui_buttonConfirm.Get()})
        if (button && button->GetNode()->IsActiveSelf()) row.push_back(button->GetNode());
    const auto count = std::int32_t(row.size());
    // Three buttons get (820 - 40) / 3 = 260 each; two would get 400 and are held to 370.
    const std::int32_t width = std::min(widest, (room - gap * (count - 1)) / count);
    const engine::Vec3 place = ui_buttonConfirm->GetNode()->GetLocalPosition();
    for (std::int32_t i = 0; i < count; ++i) {
        auto* widget = row[std::size_t(i)]->Get<engine::Widget>();
        widget->SetSize(width, widget->GetHeight());
        // Centres the row on x = 0: three buttons of 260 stand at -280, 0 and 280, two of 370 at
        // -195 and 195. The height is that of the confirm button.
        row[std::size_t(i)]->SetLocalPosition({float(width + gap) * (float(i) - float(count - 1) / 2), place.y, 0});
    }
}

// A single reward is shown large, with its name in the message; several are shown as cards.
void ConfirmPopup::ShowRewards() {
    const bool isReward = Type == PopupType::Reward, isOne = content.rewards.size() < 2;
    // Up to eight rewards stand four to a line; nine make lines of five and four.
    if (auto* grid = dynamic_cast<engine::Grid*>(ui_grid.Get()))
        grid->maxPerLine = content.rewards.size() <= 2 * onOneShelf ? int(onOneShelf) : int(onOneShelf) + 1;
    // A single reward and the other popup types pass an empty list, so they show no cards.
    FillList(*ui_grid, rewardsObj, isReward && !isOne ? content.rewards : std::vector<PopupContent::Reward>(), ShowReward);
    if (!isReward) return;
    const PopupContent::Reward reward = content.rewards.empty() ? PopupContent::Reward() : content.rewards.front();
    if (content.Header.empty()) SetText(ui_textHeader.Get(), LanguageTools::LoadName(isOne ? "popup_reward" : "popup_rewards"));
    if (isOne && content.Message.empty()) SetText(ui_textDescription.Get(), LanguageTools::LoadDescription("popup_reward", {reward.Name}));
    layout->LoadLayout(isOne ? "reward" : content.rewards.size() <= onOneShelf ? "rewards" : "rewards-many");
    // isOne is also true for an empty list. Such a popup takes the look of a single reward, but
    // keeps the count and icon that open has set.
    if (content.rewards.size() != 1) return;
    SetText(ui_textCount.Get(), reward.Amount);
    ShowIcon(reward.Icon);
}
