/*
 * Loads the text table and hands out its rows by key through a binary search. The table stores raw
 * texts; Name and Description replace marks in place when they are read, going through
 * LanguageTools, which comes back here for the texts that a mark refers to. A row given to
 * PushGameData adds its cells and its formula to the description.
 */
#include "gamedata/language/LanguageData.h"

#include "core/Json.h"
#include "engine/Log.h"
#include "foundation/text/String.h"
#include "foundation/tools/BinarySearch.h"
#include "gamedata/language/LanguageTools.h"

namespace {

Service::Tools::BinarySearch& Index() {
    static Service::Tools::BinarySearch index;
    return index;
}

}  // namespace

LanguageData::LanguageData(std::string_view id) : m_ID(id), m_LanguageType(LanguageTools::LanguageUsingType()) {}

void LanguageData::InitDataTable(const GameDataTable& table) {
    engine::LogInfo("LanguageData InitDataTable!!!!!!!!!!!");
    // Rows that callers still hold survive through their shared_ptr, but keep the old texts.
    m_LanguageDatas.clear();
    std::vector<std::string> keys;
    for (const GameData& row : table.GetTable()) {
        const std::string& id = row.GetValue("ID");
        if (id.empty()) continue;
        auto text = std::make_shared<LanguageData>(id);
        text->m_Name = row.GetValue("Name");
        text->m_Description = row.GetValue("Description");
        text->m_optionString = row.GetValue("Option");
        if (!text->m_optionString.empty()) text->m_Options.resize(core::Json::Parse(text->m_optionString, id).Size());
        // Keys and rows grow together, as GetLanguageData uses the place found for a key as the
        // place of its row.
        keys.push_back(id);
        m_LanguageDatas.push_back(std::move(text));
    }
    Index().Init(keys);
}

LanguageData::Row LanguageData::GetLanguageData(std::string_view ID) {
    const int place = Index().Find(ID);
    // The row made for a missing key is not stored, so each call gives a new one.
    return place >= 0 && place < int(m_LanguageDatas.size()) ? m_LanguageDatas[std::size_t(place)] : std::make_shared<LanguageData>(ID);
}

std::string LanguageData::Name() {
    if (m_Name.empty()) return m_ID;
    if (m_Name.find('{') != std::string::npos) m_Name = LanguageTools::AssignText(LanguageTools::symbolAssignName, m_Name, m_ID);
    return m_Name.empty() ? m_ID + " Name" : m_Name;
}

std::string LanguageData::Description() {
    if (m_Description.empty()) return m_ID;
    if (m_Description.find('{') != std::string::npos) {
        // Embedded descriptions go first: a {f#value} or {#Price} that they leave open is then
        // filled from this row. A replaced mark is gone for good, so a row pushed later fills only
        // what is still open.
        m_Description = LanguageTools::AssignText(LanguageTools::symbolAssignDescription, m_Description, m_ID);
        m_Description = LanguageTools::AssignText(LanguageTools::symbolAssignName, m_Description, m_ID);
        if (m_Formula) m_Description = LanguageTools::AssignTextWithFormula(m_Description, *m_Formula);
        if (m_gamedata) m_Description = LanguageTools::AssignTextWithRowData(m_Description, *m_gamedata);
    }
    // The longest form goes first, so that the spaces around a mark vanish with it: "a [n] b"
    // gives the lines "a" and "b", with no blanks at their ends.
    for (const std::string_view mark : {" [n] ", " [n]", "[n] ", "[n]"}) Service::String::ReplaceAll(m_Description, mark, "\n");
    Service::String::ReplaceAll(m_Description, "[t]", "      ");
    return m_Description.empty() ? m_ID + " Description" : m_Description;
}

std::string LanguageData::NameWithAssignedValue(std::string_view value) {
    return LanguageTools::AssignText(LanguageTools::symbolAssignValue, Name(), m_ID, {std::string(value)});
}
std::string LanguageData::DescriptionWithAssignedValue(std::string_view value) {
    return LanguageTools::AssignText(LanguageTools::symbolAssignValue, Description(), m_ID, {std::string(value)});
}
std::string LanguageData::NameWithAssignedValues(const std::map<std::string, std::string>& values) const {
    return LanguageTools::AssignTextByKeyDict(m_Name, values);
}
std::string LanguageData::DescriptionWithAssignedValues(const std::map<std::string, std::string>& values) const {
    return LanguageTools::AssignTextByKeyDict(m_Description, values);
}

void LanguageData::PushGameData(const GameData& row) {
    m_gamedata = row;
    if (row.isHave("Formula")) m_Formula = Service::Formula::TextSetup(row.GetValue("Formula"));
}

engine::Color LanguageData::GetColorFromString(std::string_view code) {
    engine::Color color;
    const core::TextForm& form = *core::Typed<engine::Color>::value.text;
    // The second try puts a # in front; when both fail, the reset wipes whatever they left in the
    // color.
    if (!form.read(&color, code) && !form.read(&color, '#' + std::string(code))) color = {};
    return color;
}
