/*
 * Fills the three forms in which something said is seen, each through its own Init function.
 * Bubbles and pings play a sound and destroy themselves after MessageDuration; markers of dead
 * players and rows of the chat window stay until others remove them. Only the parts that a prefab
 * has are filled.
 */
#include "screens/chat/MessageObj.h"

#include "engine/Scene.h"
#include "engine/text/Markup.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/sound/Sound.h"
#include "gamedata/store/Store.h"
#include "ui/widgets/LabelAutoAddDot.h"

namespace {

// Factors, not final colours: a red component of 0.96 becomes about 0.53 with onWhite. Red lines
// skip them and keep their own colours.
const engine::Color onWhite{0.55f, 0.55f, 0.55f, 1}, ink{0.165f, 0.129f, 0.314f, 1};  // the strip shows the same colours on dark

engine::Asset<engine::Sprite> FaceOf(std::int32_t emo) {
    const auto& faces = Store::GUI().EmoSprites;
    // An index outside the list gives an empty sprite.
    return emo >= 0 && std::size_t(emo) < faces.size() ? faces[std::size_t(emo)] : engine::Asset<engine::Sprite>();
}

void Show(const engine::OptionalRef<engine::Image>& image, std::int32_t emo) {
    if (!image) return;
    image->sprite = FaceOf(emo);
    image->SetEnabled(emo >= 0);
}

}  // namespace

// Returns null if no bubble could be made. The bubble destroys itself, so the caller mustn't keep
// the pointer for longer than MessageDuration.
MessageObj* MessageObj::Say(engine::Node* beside, const std::string& text, std::int32_t emo) {
    engine::Node* made = Store::GUI().pMessageArena.CreatedAt(beside);
    auto* bubble = made ? made->Get<MessageObj>() : nullptr;
    if (bubble) bubble->Init_messagebox(text, emo);
    return bubble;
}

void MessageObj::Init_messagebox(const std::string& text, std::int32_t emoID) {
    Sound::Play(Sound::Playlist().sfx_message_onchatbox);
    // Index into widths and heights: 0 for a face, 1 for words. If either list is too short, the
    // background keeps its size.
    const std::size_t size = emoID >= 0 ? 0 : 1;
    if (messageBox.ui_imgBg && size < messageBox.widths.size() && size < messageBox.heights.size())
        messageBox.ui_imgBg->SetSize(messageBox.widths[size], messageBox.heights[size]);
    Show(messageBox.ui_sprIcon, emoID);
    if (messageBox.ui_txtMessage) {
        messageBox.ui_txtMessage->text = engine::EscapeMarkup(text);
        messageBox.ui_txtMessage->SetEnabled(emoID < 0);
        LabelAutoAddDot::LetsAddDot(messageBox.ui_txtMessage.Get(), false);
    }
    engine::DestroyAfter(GetNode(), GameSetting::setting().MessageDuration);
}

// Sets every part even when the line has no use for it, because the list reuses its rows and the
// previous line would otherwise show through.
void MessageObj::Init_messagechat(const MessagePage::MessageData& line) {
    callback = line.callback;
    const bool hasIcon = bool(line.img);
    if (messageChat.ui_txtName) {
        messageChat.ui_txtName->text = engine::EscapeMarkup(line.name);
        messageChat.ui_txtName->color = line.isRed ? line.colorname : line.colorname * onWhite;
    }
    if (messageChat.ui_txtMessage) {
        messageChat.ui_txtMessage->text = line.isMarked ? line.message : engine::EscapeMarkup(line.message);
        messageChat.ui_txtMessage->color = line.isRed ? line.colorcontent : line.colorcontent * ink;
        // Makes room for the icon: one 40 wide moves the text to 60, no icon leaves it at 20.
        messageChat.ui_txtMessage->left.offset = hasIcon && messageChat.ui_imgIcon ? float(messageChat.ui_imgIcon->GetWidth()) + 20 : 20;
    }
    if (messageChat.ui_imgRed) messageChat.ui_imgRed->SetEnabled(line.isRed);
    if (messageChat.ui_imgIcon) {
        messageChat.ui_imgIcon->texture = line.img;
        messageChat.ui_imgIcon->SetEnabled(hasIcon);
    }
    Show(messageChat.ui_sprIcon, line.emo);
}

void MessageObj::Tint(std::int32_t team) {
    const auto& colors = GameSetting::setting().ColorSeats;
    // A team without a colour leaves the marker as the prefab has it.
    if (team < 0 || std::size_t(team) >= colors.size()) return;
    if (Ping.ui_sprRender) Ping.ui_sprRender->seat = colors[std::size_t(team)];
    if (Ping.ui_sprRing) Ping.ui_sprRing->color = colors[std::size_t(team)];
}
void MessageObj::Init_ping(std::int32_t team) {
    Sound::Play(Sound::Playlist().sfx_ping);
    Tint(team);
    engine::DestroyAfter(GetNode(), GameSetting::setting().MessageDuration);
}
void MessageObj::Init_deadping(std::int32_t team) {
    Sound::Play(Sound::Playlist().sfx_deadping);
    Tint(team);
}

void MessageObj::open_messagebox() {
    MessagePage::OnOpen();
    engine::Destroy(GetNode());
}
void MessageObj::OnSelect() {
    // Calls a copy, since the action may refill this row and replace the callback while it is
    // running.
    if (const auto chosen = callback) chosen();
}
