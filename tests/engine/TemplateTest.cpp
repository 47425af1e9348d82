/*
 * Reads nodes and their behaviours from XML and checks fields, references, calls, templates within
 * templates and the reports of faults. What a type lists in its field macro is what a text can set
 * and what a copy carries over. The fixture serves Load from the map files, so a test puts a text
 * there under a name before it loads it, and a Use element finds its template by such a name too.
 * Instantiate makes live nodes from a template or copies live ones.
 */
#include "engine/Template.h"

#include <gmock/gmock.h>

#include "engine/CallList.h"
#include "engine/Frame.h"

namespace {

using namespace engine;
using testing::ElementsAre;

ENUM(Style, normal, title)

struct Picture : Behaviour {
    Vec2 size;
    Color color;
    FIELDS_AFTER(Behaviour, size, color);
};
struct Tab : Picture {  // lists no fields of its own, but is still a Picture
    int presses = 0;
};
struct Entry {
    std::string label;
    Ref<Node> target;
    std::vector<Vec3> path;
    FIELDS(label, target, path);
};
struct Page : Behaviour {
    // The kind of reference decides what happens when a text leaves it out: cover stays empty,
    // while later takes the node with the name of the field and is a fault if there is none.
    struct Parts {
        OptionalRef<Picture> cover;
        Ref<Node> later;
        FIELDS(cover, later);
    };
    std::string title;
    Style style{};
    std::vector<Ref<Picture>> tabs;
    std::vector<Entry> entries;
    core::Dict<std::int32_t> prices;
    Parts parts;
    Quat view;
    Asset<Template> card;
    CallList onReady;
    // Not listed among the fields, so a copy starts with null here even when the first one had a
    // value.
    Node* freshEachTime = nullptr;
    std::string told;
    // Writes the argument as text and as number, so Choose(12) leaves 12/12 and Choose(fast, 3)
    // leaves fast/3.
    void Choose(const Cause& c) { told += c.text + "/" + std::to_string(int(c.number)) + " "; }
    void Wake() override { told = "woken "; }
    // The report of an unknown field lists the names in this order, after those that come with the
    // node and the base.
    FIELDS_AFTER(Behaviour, title, style, tabs, entries, prices, parts, view, card, onReady);
    CALLS(Choose);
};

class Templates : public testing::Test {
protected:
    static void SetUpTestSuite() { AddBehaviourKinds<Picture, Tab, Page>(); }
    void SetUp() override {
        // An unknown name gives null. A text with faults makes ReadTemplate throw, and Load is
        // expected to return null for that as well.
        AddLoader<Template>([this](const std::string& name) -> Template* {
            const auto found = files.find(name);
            return found == files.end() ? nullptr : ReadTemplate(name, found->second).release();
        });
    }
    void TearDown() override { UnloadResources(); }
    std::map<std::string, std::string> files;
};

// Two nodes share the name same, so the second item gives the id b to mean the later one, which is
// child 3. A field can be written as an attribute or as a child element, as the two labels show.
constexpr const char* pageText =
    R"xml(<Page name="page" title="Tabs" style="title" tabs="one two" view="0 90 0" onReady="page.Choose(12) Choose(fast, 3)">
  <parts cover="two"/>
  <entries>
    <item label="first" target="one" path="0 1 2; 3 4 5"/>
    <item target="b"><label>two words</label></item>
  </entries>
  <prices><item key="gold">5</item><item key="gem">7</item></prices>
  <Tab name="one" at="10 20" size="30 40" color="#ff000080"/>
  <Tab name="two" turn="90" scale="2" active="false"/>
  <Node name="same" id="a"/>
  <Node name="same" id="b"/>
  <Node name="later"/>
</Page>)xml";

TEST_F(Templates, EveryKindOfFieldIsReadAndCopiesPointIntoThemselves) {
    files["page"] = pageText;
    Node* first = Instantiate(Load<Template>("page"));
    first->Get<Page>()->entries[0].label = "changed";
    first->Get<Page>()->freshEachTime = first;
    // This is added to a live page, not read from a text; if the copy had it, running onReady
    // below would fail the test.
    first->Get<Page>()->onReady.Add([] { ADD_FAILURE() << "code in a call list never travels"; });
    Node* node = Instantiate(first);
    Destroy(first);
    RunFrame(0.1);  // the copy must not point into the first one, which is gone

    const Page& page = *node->Get<Page>();
    EXPECT_EQ(page.title, "Tabs");
    EXPECT_EQ(page.style, Style::title);
    ASSERT_EQ(page.tabs.size(), 2u);
    EXPECT_EQ(page.tabs[0]->GetNode(), node->FindChild("one"));
    EXPECT_EQ(page.tabs[0]->size, (Vec2{30, 40}));
    // The last two digits of #ff000080 are 128 of 255, about 0.502.
    EXPECT_NEAR(page.tabs[0]->color.a, 0.5, 0.01);
    EXPECT_EQ(page.parts.cover, page.tabs[1]);
    EXPECT_EQ(page.parts.later.Get(), node->FindChild("later")) << "bound by the name of the field";
    EXPECT_EQ(page.entries[0].label, "changed");
    EXPECT_THAT(page.entries[0].path, ElementsAre(Vec3{0, 1, 2}, Vec3{3, 4, 5}));
    EXPECT_EQ(page.entries[1].label, "two words");
    EXPECT_EQ(page.entries[1].target.Get(), node->GetChild(3));
    EXPECT_EQ(*page.prices.Find("gem"), 7);
    EXPECT_LT(Distance(page.view * Vec3{0, 0, 1}, {1, 0, 0}), 1e-5f);
    EXPECT_EQ(page.freshEachTime, nullptr);

    EXPECT_EQ(node->GetChild(0)->GetPosition(), (Vec3{10, 20, 0}));
    EXPECT_FALSE(node->GetChild(1)->IsActive());
    EXPECT_NEAR(node->GetChild(1)->GetLocalEuler().z, 90, 0.01);
    page.onReady.Run();
    EXPECT_EQ(page.told, "woken 12/12 fast/3 ");
    Destroy(node);
}

TEST_F(Templates, AnotherTemplateIsUsedWithChangedFields) {
    files["page"] = pageText;
    // Inside Use, the Page element without a name changes the root of the used template, Change
    // picks a node within it, and Tab adds one, so five children become six. From outside,
    // inner/two leads to a node in there.
    files["outer"] = R"xml(<Node name="outer">
      <Use template="page" name="inner" title="New" at="5 5">
        <Page style="normal"/>
        <Change node="one" color="#0000ff" active="false"/>
        <Tab name="three"/>
      </Use>
      <Page name="other" title="x" tabs="inner/two"><parts later="inner"/></Page>
    </Node>)xml";
    Node* node = Instantiate(Load<Template>("outer"));
    const Page& inner = *node->GetChild(0)->Get<Page>();
    EXPECT_EQ(inner.title, "New");
    EXPECT_EQ(inner.style, Style::normal);
    EXPECT_EQ(inner.tabs[0]->color, (Color{0, 0, 1, 1}));
    EXPECT_FALSE(inner.tabs[0]->GetNode()->IsActive());
    EXPECT_EQ(node->GetChild(0)->GetChildCount(), 6u);
    EXPECT_EQ(node->GetChild(1)->Get<Page>()->tabs[0], inner.tabs[1]);
    // The changes belong to this one use; the loaded page has to stay as it was.
    EXPECT_EQ(Load<Template>("page")->Get<Page>()->title, "Tabs");
    Destroy(node);
}

TEST_F(Templates, WhatIsNestedTooDeeplyIsAFault) {
    std::string deep;
    // So deep that reading by plain recursion could run out of stack before it reports a fault.
    for (int i = 0; i < 30'000; ++i) deep += "<Node name=\"a\">";
    for (int i = 0; i < 30'000; ++i) deep += "</Node>";
    EXPECT_THROW(ReadTemplate("deep", deep), TemplateFaults);
    // Templates inside templates.
    files["0"] = R"(<Node name="end"/>)";
    // Template n uses n - 1, so the nesting grows with the number. 240 has to load and 260 must
    // not, which puts the limit between them.
    for (int i = 1; i <= 300; ++i) files[std::to_string(i)] = "<Node name=\"a\"><Use template=\"" + std::to_string(i - 1) + "\"/></Node>";
    for (int i = 20; i <= 240; i += 20) EXPECT_TRUE(Load<Template>(std::to_string(i)));
    EXPECT_FALSE(Load<Template>("260"));
}

TEST_F(Templates, AllFaultsOfAFileAreReportedTogetherWithTheirPlaces) {
    const std::string text = R"xml(<Page name="page" titel="é" style="tilte" title="">
  <parts cover="one"/>
  <Tab name="two" color="red" size="1 x" color="#ffffff"/>
  <Tab name="two" id="x" enabled="maybe"/>
  <Nothing name="three"/>
  <Page tabs="two page" onReady="Run page.Jump x.Choose(1" card="lost"/>
  <Use template="missing"/>
</Page>)xml";
    const std::size_t nodes = GetRootNodes().size();
    // The faults come in the order of their places, and one does not hide the next. Columns count
    // characters from 1: é has two bytes but takes one column, which puts tilte at 36. A bad value
    // is marked at its first character and an unknown field at its name. In a list each word has
    // its own place, here two at 15 and page at 19.
    EXPECT_THAT(CheckTemplate("a.xml", text),
                ElementsAre("a.xml:1:2: page: Parts.later: has to be set",  //
                            "a.xml:1:19: page: Page.titel: no such field; there are name id at size turn scale layer active enabled title "
                            "style tabs entries prices parts view card onReady",                                    //
                            "a.xml:1:36: page: Page.style: cannot read \"tilte\", expected one of normal title",    //
                            "a.xml:2:17: page: Parts.cover: there is no node \"one\"",                              //
                            "a.xml:3:26: page/two: Tab.color: cannot read \"red\", expected Color",                 //
                            "a.xml:3:37: page/two: Tab.size: cannot read \"1 x\", expected Vec2",                   //
                            "a.xml:3:42: page/two: color appears here twice",                                       //
                            "a.xml:4:35: page/two: Tab.enabled: cannot read \"maybe\", expected true or false",     //
                            "a.xml:5:4: page/three: there is no behaviour named Nothing",                           //
                            "a.xml:6:4: page: Parts.later: has to be set",                                          //
                            "a.xml:6:15: page: Page.tabs: 2 nodes are named \"two\"; give the one you mean an id",  //
                            "a.xml:6:19: page: Page.tabs: node \"page\" has no Picture",                            //
                            "a.xml:6:34: page: Page.onReady: no behaviour there has the operation \"Run\"",         //
                            "a.xml:6:38: page: Page.onReady: no behaviour there has the operation \"Jump\"",        //
                            "a.xml:6:48: page: Page.onReady: a ) is missing",                                       //
                            "a.xml:6:66: page: Page.card: cannot read \"lost\", expected the name of a Template",   //
                            "a.xml:7:18: page: no template \"missing\", or it has faults or uses this one"));
    // Nodes made for the check must not stay in the world.
    EXPECT_EQ(GetRootNodes().size(), nodes);
    EXPECT_THROW(ReadTemplate("a.xml", text), TemplateFaults);
    // Tab is never closed, which shows only at the end tag of Page in the third line; this is then
    // the one message.
    EXPECT_THAT(CheckTemplate("b.xml", "<Page name='a' title='x'>\n  <Tab name='b'>\n</Page>"),
                ElementsAre(testing::StartsWith("b.xml:3:")));

    files["self"] = R"xml(<Node name="self"><Use template="self"/></Node>)xml";
    // A template that uses itself has to end as a failed load instead of going on for ever.
    EXPECT_EQ(Load<Template>("self"), nullptr);
}

}  // namespace
