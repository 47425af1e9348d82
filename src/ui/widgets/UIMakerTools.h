// Notes by the authors of a screen, kept with its template. The game doesn't read them.
// No template uses it yet; it is kept for future ones.
#pragma once
#include "engine/Node.h"
#include "engine/Template.h"
#include "engine/draw/Texture.h"

// Holds notes, named colours, template references and layouts as plain data. It has no methods of
// its own that act on them: four independent lists are declared to the engine through
// FIELDS_AFTER, and each entry type lists its own fields in turn.
class UIMakerTools : public engine::Behaviour {
public:
    // One struct serves all kinds of note, so every note has all the fields, and type tells the
    // kind.
    struct Note {
        ENUM_IN_CLASS(Kind, Message, Color, Vector, Template, Texture)
        Kind type = Kind::Message;
        std::string Message;
        engine::Color Color;
        engine::Vec3 Vector;
        engine::Ref<engine::Node> GObj;
        engine::Asset<engine::Texture> Texture;
        FIELDS(type, Message, Color, Vector, GObj, Texture);
    };
    struct ColorData {
        std::string colorName;
        engine::Color color;
        FIELDS(colorName, color);
    };
    struct UITemplateData {
        std::string uiName;
        // The underscore is needed because template is a C++ keyword.
        engine::Asset<engine::Template> template_;
        engine::Ref<engine::Node> view;
        FIELDS(uiName, template_, view);
    };
    struct LayoutData {
        // Plain values, not a scene node. Inside LayoutData this name hides engine::Node, so root
        // needs the prefix.
        struct Node {
            std::string name;
            std::int32_t index = 0;
            // Scale starts at 1 on each axis, since 0 would make a node vanish.
            engine::Vec3 scale{1, 1, 1}, position, rotate;
            FIELDS(name, index, scale, position, rotate);
        };
        std::string name;
        engine::Ref<engine::Node> root;
        std::vector<Node> nodes;
        FIELDS(name, root, nodes);
    };

    std::vector<Note> Notes;
    std::vector<ColorData> ColorDatas;
    std::vector<UITemplateData> UITemplateDatas;
    std::vector<LayoutData> LayoutDatas;
    FIELDS_AFTER(engine::Behaviour, Notes, ColorDatas, UITemplateDatas, LayoutDatas);
};
