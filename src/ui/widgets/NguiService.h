// Small tools for screens: pictures fitted into a length, coloured words, and nodes found by name.
//
//     NguiService::UITextureFixSize(icon, 120, 0);                 // 120 high, the width keeps the picture's proportions
//     label->text = NguiService::LabelColor("+3", green);
//     NguiService::Container row;
//     row.Init(node);
//     row["count:"].label().text = "3";                            // does nothing if there is no such node
//
// Prefer fields: references in templates are checked when the content is built, names in code aren't.
#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/Math.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Table.h"

namespace engine {
class Tween;
}

namespace NguiService {

ENUM(AspectRatio, Height, Width)

// These do nothing without an image. An image without a picture keeps its own proportions.
void UITextureFixSize(engine::Image*, float fixLength, int type);  // type 0 fixes the height, others the width
void UITextureFixSize(engine::Image*, float fixHight, float fixWidth, bool firstfix);  // fits into both; firstfix: width first
void SetTextureFixHight(engine::Image*, float h);
void SetTextureFixWidth(engine::Image*, float w);
void UITextureFixSizeByKeepAspectRatio(engine::Image*, AspectRatio kept);

std::string LabelColor(std::string_view message, engine::Color);
// Colours the message, and each of the words in its own colour.
std::string LabelColors(std::string_view message, engine::Color, const std::map<std::string, engine::Color>& words);

// Finds nodes with a ":" in their name by that name.
class Container {
public:
    class Node {
    public:
        engine::Ref<engine::Node> root;

        engine::Node* gameObject() const { return root.Get(); }
        // If the node lacks the widget, these return a dummy that ignores all changes.
        engine::Label& label() { return Find(m_label); }
        engine::Image& texture() { return Find(m_uitexture); }
        engine::Button& btn() { return Find(m_uibtn); }
        engine::Grid& grid() { return Find(m_grid); }
        engine::Table& table() { return Find(m_table); }
        engine::ScrollView& scrollview() { return Find(m_scrollview); }
        engine::Slider& slider() { return Find(m_slider); }
        engine::Slider& scrollbar() { return Find(m_slider); }
        engine::Panel& panel() { return Find(m_panel); }
        engine::Tween* tween() const;  // or none

    private:
        template <class T> struct Part {
            engine::Ref<T> found;
            std::unique_ptr<T> placeholder;
        };
        template <class T> T& Find(Part<T>& part) {
            if (!part.found && root) part.found = root->Get<T>();
            if (part.found) return *part.found;
            if (!part.placeholder) part.placeholder = std::make_unique<T>();
            return *part.placeholder;
        }
        Part<engine::Label> m_label;
        Part<engine::Image> m_uitexture;
        Part<engine::Button> m_uibtn;
        Part<engine::Grid> m_grid;
        Part<engine::Table> m_table;
        Part<engine::ScrollView> m_scrollview;
        Part<engine::Slider> m_slider;
        Part<engine::Panel> m_panel;
    };

    const std::vector<engine::Ref<engine::Node>>& Init(engine::Node* root);
    Node& Find(std::string_view name);
    Node& operator[](std::string_view name) { return Find(name); }

    engine::Ref<engine::Node> root;
    std::vector<engine::Ref<engine::Node>> gameobjs;
    std::map<std::string, Node, std::less<>> Nodes;

private:
    Node missing;
};

}  // namespace NguiService
