/*
 * Reads and writes the visible state of a node through one table of traits. Each trait pairs a key
 * such as "label.fontSize" with four functions: node to slots, slots to node, slots to JSON and
 * JSON to slots. Capture and ToJson walk the table and keep the values that exist; Restore walks
 * it too, but passes over keys that the settings switch off; FromJson looks up each key of the
 * file in it. A value thus travels in a typed slot of a formula entry, and its type decides which
 * slot that is.
 */
#include "ui/layout/LayoutSnapshot.h"

#include <functional>

#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Tweens.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/ScrollView.h"
#include "foundation/formula/LocalPackageContent.h"
#include "ui/Page.h"

namespace {

using namespace engine;
using Slots = Service::LocalPackageContent;
using S = LayoutStyle::Setting;
using Gates = std::vector<bool S::*>;

// ---- storage by type of value

template <class T> void Put(Slots& s, const T& v) {
    // The order of the tests matters: bool counts as integral, so it would land in Int if it were
    // tested second. Enums and integers share Int as 32 bits. Take has to mirror this list, or a
    // value would be read back from another slot than the one it was put in.
    if constexpr (std::is_same_v<T, bool>) s.Bol = v;
    else if constexpr (std::is_enum_v<T> || std::is_integral_v<T>) s.Int = std::int32_t(v);
    else if constexpr (std::is_same_v<T, float>) s.Float = v;
    else if constexpr (std::is_same_v<T, std::string>) s.String = v;
    else if constexpr (std::is_same_v<T, Vec2>) s.vecter2 = v;
    else if constexpr (std::is_same_v<T, Vec3>) s.vecter3 = v;
    else if constexpr (std::is_same_v<T, Vec4>) s.vecter4 = v;
    else if constexpr (std::is_same_v<T, Quat>) s.quaternion = v;
    else if constexpr (std::is_same_v<T, Color>) s.color = v;
    else if constexpr (std::is_same_v<T, Rect>) s.rect = v;
    else if constexpr (std::is_same_v<T, Asset<Texture>>) s.texture = v;
    else if constexpr (std::is_same_v<T, Asset<Clip>>) s.animclip = v;
    else s.animationCurve = v;
}
// When the slot yields no T, the result is a default T, so restoring such an entry sets an empty
// asset or curve instead of reading through null.
template <class T> T As(const Service::Any& a) {
    const T* value = a.Get<T>();
    return value ? *value : T{};
}
template <class T> T Take(const Slots& s) {
    if constexpr (std::is_same_v<T, bool>) return s.Bol;
    else if constexpr (std::is_enum_v<T> || std::is_integral_v<T>) return T(s.Int);
    else if constexpr (std::is_same_v<T, float>) return s.Float;
    else if constexpr (std::is_same_v<T, std::string>) return s.String;
    else if constexpr (std::is_same_v<T, Vec2>) return s.vecter2;
    else if constexpr (std::is_same_v<T, Vec3>) return s.vecter3;
    else if constexpr (std::is_same_v<T, Vec4>) return s.vecter4;
    else if constexpr (std::is_same_v<T, Quat>) return s.quaternion;
    else if constexpr (std::is_same_v<T, Color>) return s.color;
    else if constexpr (std::is_same_v<T, Rect>) return s.rect;
    else if constexpr (std::is_same_v<T, Asset<Texture>>) return As<T>(s.texture);
    else if constexpr (std::is_same_v<T, Asset<Clip>>) return As<T>(s.animclip);
    else return As<T>(s.animationCurve);
}

// ---- the table

struct Trait {
    std::string name;
    Gates gates;  // settings that must all be on
    std::function<bool(Node&, Slots&)> capture;  // false when the node has no such element
    std::function<void(Node&, const Slots&)> restore;
    std::function<core::Json(const Slots&)> write;
    std::function<void(const core::Json&, Slots&)> read;
};

// "texture" applies to any widget that shows something other than text.
struct Picture {};
// The result is null when the node lacks the element, which the functions made by Value take as
// nothing to read or write. For Picture a Label is turned away, so one widget never answers to
// both "label.color" and "texture.color".
template <class E> auto* Find(Node& n) {
    if constexpr (std::is_same_v<E, Node>) {
        return &n;
    } else if constexpr (std::is_same_v<E, Picture>) {
        Widget* w = n.Get<Widget>();
        return dynamic_cast<Label*>(w) ? nullptr : w;
    } else {
        return n.Get<E>();
    }
}

struct Table {
    std::vector<Trait> keys;
    std::string group;

    // Builds the four functions of one key from a getter and a setter. The getter's result type,
    // stripped of reference and const, becomes T and so selects the slot: an enum is stored
    // through Int, a Vec3 through vecter3. The setter must accept that same T.
    template <class E, class Get, class Set> void Value(std::string_view name, Gates gates, Get get, Set set) {
        using Element = std::remove_pointer_t<decltype(Find<E>(std::declval<Node&>()))>;
        using T = std::decay_t<std::invoke_result_t<Get, Element&>>;
        keys.push_back({
            (group.empty() ? "" : group + '.') + std::string(name),
            std::move(gates),
            [get](Node& n, Slots& s) {
                Element* e = Find<E>(n);
                if (e) Put<T>(s, get(*e));
                return e != nullptr;
            },
            [set](Node& n, const Slots& s) {
                if (Element* e = Find<E>(n)) set(*e, Take<T>(s));
            },
            [](const Slots& s) { return core::Json::Parse(core::ToJson(Take<T>(s), {.enumNames = true})); },
            [](const core::Json& j, Slots& s) {
                // The detour through text lets the serializer fill T. A null leaves the default T,
                // which is still stored, so the entry exists and restoring it resets the value
                // rather than skipping it.
                T value{};
                if (!j.IsNull()) core::FromJson(core::ToJson(j), value);
                Put<T>(s, value);
            },
        });
    }
    template <class E, auto member> void Field(std::string_view name, Gates gates) {
        Value<E>(name, std::move(gates), [](auto& e) { return e.*member; }, [](auto& e, const auto& v) { e.*member = v; });
    }
    // The gates are copied, not moved, as both keys need them. Each setter passes the other
    // dimension as it is at that moment, so going from 100x50 to 80x20 first asks for 80x50.
    template <class E> void Size(Gates gates) {
        Value<E>("width", gates, [](auto& w) { return w.GetWidth(); }, [](auto& w, std::int32_t v) { w.SetSize(v, w.GetHeight()); });
        Value<E>("height", gates, [](auto& w) { return w.GetHeight(); }, [](auto& w, std::int32_t v) { w.SetSize(w.GetWidth(), v); });
    }
    template <class E> void Pivot(Gates gates) {
        Value<E>("pivot", std::move(gates), [](auto& w) { return w.GetPivot(); }, [](auto& w, Side v) { w.SetPivot(v); });
    }
    template <class T> void Tween(std::string_view name) {
        group = name;
        Field<T, &T::from>("from", {&S::tween});
        Field<T, &T::to>("to", {&S::tween});
        Field<T, &T::curve>("animationCurve", {&S::tween});
        Field<T, &T::style>("style", {&S::tween});
        Field<T, &T::duration>("duration", {&S::tween});
        Field<T, &T::delay>("delay", {&S::tween});
    }

    // In the order of restoring: sizes depend on the pivot, and the position comes last.
    Table() {
        group = "animation";
        Value<ClipPlayer>("clip", {&S::animation}, [](ClipPlayer& p) { return p.clip; }, [](ClipPlayer& p, const Asset<Clip>& clip) {
            p.clip = clip;
            if (clip) p.Play(clip->GetName());
        });

        group = "label";
        Pivot<Label>({&S::lable, &S::pivot});
        Field<Label, &Label::depth>("depth", {&S::lable, &S::depth});
        Field<Label, &Label::color>("color", {&S::lable, &S::color});
        Size<Label>({&S::lable});
        Field<Label, &Label::overflow>("overflowMethod", {&S::lable});
        Field<Label, &Label::fontSize>("fontSize", {&S::lable});
        Field<Label, &Label::fontStyle>("fontStyle", {&S::lable});
        Field<Label, &Label::effect>("effectStyle", {&S::lable});
        Field<Label, &Label::effectColor>("effectColor", {&S::lable});
        Field<Label, &Label::effectDistance>("effectDistance", {&S::lable});
        Field<Label, &Label::spacingX>("spacingX", {&S::lable});
        Field<Label, &Label::spacingY>("spacingY", {&S::lable});

        group = "texture";
        Field<Image, &Image::texture>("mainTexture", {&S::texture, &S::texture_img});
        Pivot<Picture>({&S::texture, &S::pivot});
        Field<Picture, &Widget::aspect>("keepAspectRatio", {&S::texture, &S::keepAspectRatio});
        Field<Picture, &Widget::color>("color", {&S::texture, &S::color});
        Field<Picture, &Widget::depth>("depth", {&S::texture, &S::depth});
        Size<Picture>({&S::texture, &S::texture_size});
        Field<Image, &Image::border>("border", {&S::texture, &S::texture_border});
        Field<Image, &Image::uv>("uvRect", {&S::texture, &S::texture_rect});

        group = "button";
        Field<Button, &Button::isEnabled>("isEnabled", {&S::btn});

        group = "grid";
        Field<Grid, &Grid::pivot>("pivot", {&S::grid, &S::pivot});
        Field<Grid, &Grid::sorting>("sorting", {&S::grid});
        Field<Grid, &Grid::arrangement>("arrangement", {&S::grid});
        Field<Grid, &Grid::cellWidth>("cellWidth", {&S::grid});
        Field<Grid, &Grid::cellHeight>("cellHeight", {&S::grid});
        Field<Grid, &Grid::animateSmoothly>("animateSmoothly", {&S::grid});
        Field<Grid, &Grid::hidesInactive>("hideInactive", {&S::grid});
        Field<Grid, &Grid::keepsWithinPanel>("keepWithinPanel", {&S::grid});
        Field<Grid, &Grid::maxPerLine>("maxPerLine", {&S::grid});

        group = "scrollview";
        Field<ScrollView, &ScrollView::contentPivot>("contentPivot", {&S::scrollview});
        Field<ScrollView, &ScrollView::movement>("movement", {&S::scrollview});

        group = "panel";  // pages add their layer to the depth, so looks store the authored one
        // Without a page above it, the panel's own depth is read and written directly. Getter and
        // setter must choose the same way, or an authored depth would be stored as a final one.
        const auto getDepth = [](Panel& p) {
            const Page* page = p.GetNode()->GetAbove<Page>();
            return page ? page->GetAuthoredDepth(p) : p.depth;
        };
        const auto setDepth = [](Panel& p, std::int32_t depth) {
            if (Page* page = p.GetNode()->GetAbove<Page>()) page->SetAuthoredDepth(p, depth);
            else p.depth = depth;
        };
        Value<Panel>("depth", {&S::panel, &S::depth}, getDepth, setDepth);
        Field<Panel, &Panel::alpha>("alpha", {&S::panel, &S::color});
        Field<Panel, &Panel::clipping>("clipping", {&S::panel});
        Field<Panel, &Panel::clipOffset>("clipOffset", {&S::panel});
        Field<Panel, &Panel::clipSoftness>("clipSoftness", {&S::panel});
        Field<Panel, &Panel::clipTexture>("clipTexture", {&S::panel});
        Field<Panel, &Panel::clipRange>("clipRange", {&S::panel});

        Tween<TweenAlpha>("alphaTween");
        Tween<TweenColor>("colorTween");
        Tween<TweenPosition>("positionTween");
        Tween<TweenScale>("scaleTween");
        Tween<TweenRotation>("rotationTween");

        group.clear();
        // With no gates the check on them passes trivially, so activity is restored whatever parts
        // are switched off; only "activeSelf" in the ignore list holds it back.
        Value<Node>("activeSelf", {}, [](Node& n) { return n.IsActiveSelf(); }, [](Node& n, bool v) { n.SetActive(v); });
        Value<Node>(
            "localPosition", {&S::position}, [](Node& n) { return n.GetLocalPosition(); }, [](Node& n, Vec3 v) { n.SetLocalPosition(v); });
        Value<Node>(
            "localRotation", {&S::rotate}, [](Node& n) { return n.GetLocalRotation(); }, [](Node& n, Quat v) { n.SetLocalRotation(v); });
        Value<Node>("localScale", {&S::scale}, [](Node& n) { return n.GetLocalScale(); }, [](Node& n, Vec3 v) { n.SetLocalScale(v); });
    }
};
const std::vector<Trait>& Keys() {
    // Built on the first call and then kept, so the reference stays valid between calls. Its order
    // is that of restoring and of the written JSON.
    static const Table table;
    return table.keys;
}

// A key is restored if all its gates are on and its exact name is not ignored. "texture.uvRect"
// needs both texture and texture_rect; the latter is off by default, so the value is stored in
// looks but normally not applied. Ignoring just "texture" blocks nothing, since names are compared
// whole.
bool IsOn(const Trait& key, const S& setting, bool hasButton) {
    if (hasButton && setting.btn && key.name.starts_with("colorTween.")) return false;  // a button sets its colours itself
    return std::ranges::all_of(key.gates, [&](bool S::*gate) { return setting.*gate; }) &&
           std::ranges::find(setting.ignore, key.name) == setting.ignore.end();
}

}  // namespace

Service::Formula LayoutSnapshot::Capture(Node& node) {
    Service::Formula snapshot;
    for (const Trait& key : Keys()) {
        // Each key gets fresh slots, because they are moved into the formula. Settings are not
        // asked here: a snapshot holds every key the node can supply, and the choice is made when
        // it is restored.
        Slots slots;
        if (key.capture(node, slots)) snapshot.AddFormula(key.name, 0).LocalContent() = std::move(slots);
    }
    return snapshot;
}

void LayoutSnapshot::Restore(Node& node, const Service::Formula& snapshot, const S& setting) {
    const bool hasButton = node.Get<Button>();
    // Walks the table, not the snapshot, so that the order of restoring holds however the entries
    // were added. A key without an entry keeps the node's present value.
    for (const Trait& key : Keys())
        if (IsOn(key, setting, hasButton))
            if (const auto entry = snapshot.GetFormula(key.name); entry->isHave) key.restore(node, entry->LocalContent());
}

core::Json LayoutSnapshot::ToJson(const Service::Formula& snapshot) {
    core::Json json = core::Json::Object();
    // Table order makes the text independent of how the snapshot was filled; keys without an entry
    // are left out, not written as null.
    for (const Trait& key : Keys())
        if (const auto entry = snapshot.GetFormula(key.name); entry->isHave) json.Set(key.name, key.write(entry->LocalContent()));
    return json;
}

Service::Formula LayoutSnapshot::FromJson(const core::Json& json) {
    Service::Formula snapshot;
    for (std::size_t i = 0; i < json.Size(); ++i) {
        const auto key = std::ranges::find(Keys(), json.keys[i], &Trait::name);
        // One unknown key stops the whole snapshot, since nothing is returned. The comparison is
        // exact, so a misspelt "label.fontsize" ends here.
        if (key == Keys().end()) throw std::runtime_error("looks have no value called " + json.keys[i]);
        key->read(json.items[i], snapshot.AddFormula(key->name, 0).LocalContent());
    }
    return snapshot;
}
