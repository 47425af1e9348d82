/*
 * Fits pictures by scaling one side to a given length and deriving the other, wraps text in colour
 * marks, and looks up nodes by name. A Container must be given its root by Init before Find can
 * succeed; found nodes are then kept by name.
 */
#include "ui/widgets/NguiService.h"

#include "engine/motion/Tween.h"
#include "foundation/scene/Colour.h"

namespace NguiService {
namespace {

using engine::Image;

void UseNativeSize(Image& image) {
    // A native size of zero means that there is no picture; applying it would lose the
    // proportions.
    if (image.GetNativeSize() != engine::Vec2{}) image.UseNativeSize();
}

}  // namespace

void SetTextureFixHight(Image* image, float h) {
    // An image of 200 by 100 with h 50 becomes 100 by 50. The check avoids a division by zero.
    if (image && image->GetHeight() > 0)
        image->SetSize(std::int32_t(h / float(image->GetHeight()) * float(image->GetWidth())), std::int32_t(h));
}
void SetTextureFixWidth(Image* image, float w) {
    if (image && image->GetWidth() > 0)
        image->SetSize(std::int32_t(w), std::int32_t(w / float(image->GetWidth()) * float(image->GetHeight())));
}

void UITextureFixSize(Image* image, float fixLength, int type) {
    if (!image) return;
    UseNativeSize(*image);
    type ? SetTextureFixWidth(image, fixLength) : SetTextureFixHight(image, fixLength);
}

void UITextureFixSize(Image* image, float fixHight, float fixWidth, bool firstfix) {
    if (!image) return;
    UseNativeSize(*image);
    // The second side is fixed only if it is still too long. With 200 by 100, a width of 120 and a
    // height of 40, the first step gives 120 by 60 and the second 80 by 40.
    if (firstfix) {
        SetTextureFixWidth(image, fixWidth);
        if (float(image->GetHeight()) > fixHight) SetTextureFixHight(image, fixHight);
    } else {
        SetTextureFixHight(image, fixHight);
        if (float(image->GetWidth()) > fixWidth) SetTextureFixWidth(image, fixWidth);
    }
}

void UITextureFixSizeByKeepAspectRatio(Image* image, AspectRatio kept) {
    if (!image) return;
    const engine::Size before = image->GetSize();
    // Freed while the native size is applied, so that both sides can take it. The side to keep
    // then gets its earlier length back, and the other follows.
    image->aspect = Image::Aspect::free;
    UseNativeSize(*image);
    image->aspect = kept == AspectRatio::Width ? Image::Aspect::byWidth : Image::Aspect::byHeight;
    kept == AspectRatio::Width ? image->SetWidth(before.width) : image->SetHeight(before.height);
}

std::string LabelColor(std::string_view message, engine::Color color) {
    return '[' + Service::Colour::ToRGBHex(color, false) + ']' + std::string(message) + "[-]";
}

std::string LabelColors(std::string_view message, engine::Color color, const std::map<std::string, engine::Color>& words) {
    std::string text;
    while (!message.empty()) {
        // An empty word would match everywhere and never shorten the message, so the loop wouldn't
        // end.
        const auto stands = [&](const auto& word) { return !word.first.empty() && message.starts_with(word.first); };
        // Takes the first match in the map's order: with "gem" and "gems" as words, "gem" wins and
        // the "s" keeps the message's colour.
        const auto word = std::ranges::find_if(words, stands);
        const std::size_t length = word == words.end() ? 1 : word->first.size();
        text += word == words.end() ? std::string(message.substr(0, 1)) : LabelColor(word->first, word->second);
        message.remove_prefix(length);
    }
    return LabelColor(text, color);
}

engine::Tween* Container::Node::tween() const { return root ? root->Get<engine::Tween>() : nullptr; }

const std::vector<engine::Ref<engine::Node>>& Container::Init(engine::Node* newRoot) {
    root = newRoot;
    // Clearing Nodes ends the life of what Find returned before, so don't keep such references
    // across Init.
    gameobjs.clear();
    Nodes.clear();
    if (newRoot)
        for (engine::Node* n : newRoot->GetDescendants())
            if (n->name.find(':') != n->name.npos) gameobjs.push_back(n);
    return gameobjs;
}

Container::Node& Container::Find(std::string_view name) {
    // References stay valid while more nodes are added, as a map doesn't move its entries.
    if (const auto known = Nodes.find(name); known != Nodes.end()) return known->second;
    for (const auto& n : gameobjs)
        if (n && n->name == name) {
            Node& node = Nodes[std::string(name)];
            node.root = n;
            return node;
        }
    // Shared by all unknown names; it has no root, so its widgets are dummies.
    return missing;
}

}  // namespace NguiService
