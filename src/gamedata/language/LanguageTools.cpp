#include "gamedata/language/LanguageTools.h"

#include <algorithm>

#include "core/NumberText.h"
#include "engine/Log.h"
#include "foundation/Crop.h"
#include "foundation/settings/PlayerConfigs.h"
#include "foundation/settings/ZarnikSetting.h"
#include "gamedata/store/Store.h"

namespace {

constexpr std::string_view noText = "lanuage null";
constexpr int deepestReference = 8;

void ReplaceAll(std::string& text, const std::string& from, std::string_view to) {
    for (std::size_t at = text.find(from); at != std::string::npos; at = text.find(from, at + to.size())) text.replace(at, from.size(), to);
}
std::string Mark(std::string_view symbol, std::string_view name) { return "{" + std::string(symbol) + std::string(name) + "}"; }

// Texts that name one another in a circle would never end.
struct Depth {
    static inline int now = 0;
    Depth() { ++now; }
    ~Depth() { --now; }
};

}  // namespace

const Language* LanguageTools::LanguageUsing() {
    if (!m_Language) {
        const Language* saved = LanguageSaved();
        m_Language = saved ? saved->languageType : ZarnikSetting::Instance().BuildData().DefaultLanguage;
    }
    return GetLanguage(*m_Language);
}
LanguageType LanguageTools::LanguageUsingType() {
    const Language* using_ = LanguageUsing();
    return using_ ? using_->languageType : LanguageType::none;
}
const Language* LanguageTools::LanguageMaster() { return GetLanguage(LanguageType::EN); }
const Language* LanguageTools::LanguageSaved() { return GetLanguage(PlayerConfigs::GetString(PlayerConfigs::key::language)); }

const Language* LanguageTools::GetLanguage(LanguageType type) {
    for (const Language& l : Store::Game().Languages)
        if (l.languageType == type) return &l;
    return nullptr;
}
const Language* LanguageTools::GetLanguage(std::string_view typeName) {
    const auto type = core::ValueOf<LanguageType>(typeName);
    return type ? GetLanguage(*type) : nullptr;
}

const std::vector<const Language*>& LanguageTools::LanguagesEnables() {
    if (!m_LanguagesEnables) {
        m_LanguagesEnables.emplace();
        const auto& offered = ZarnikSetting::Instance().BuildData().LanguageList;
        for (const Language& l : Store::Game().Languages)
            if (l.isEnable && (offered.empty() || std::find(offered.begin(), offered.end(), l.languageType) != offered.end())) m_LanguagesEnables->push_back(&l);
    }
    return *m_LanguagesEnables;
}

void LanguageTools::ChangeLanguage(const Language& language, bool isHardRefresh) {
    m_Language.reset();
    PlayerConfigs::SetValue(PlayerConfigs::key::language, core::NameOf(language.languageType));
    isHardRefresh ? HardRefresh() : UpdateLanguage();
}

LanguageTools::Row LanguageTools::LoadLanguage(std::string_view ID, const GameData* row) {
    const Row text = LanguageData::GetLanguageData(ID);
    if (row) text->PushGameData(*row);
    return text;
}

std::string LanguageTools::LoadName(std::string_view ID) {
    const std::string name = LoadName(LoadLanguage(ID));
    return name.empty() ? std::string(ID) : name;
}
std::string LanguageTools::LoadName(std::string_view ID, std::string_view value) { return LoadName(LoadLanguage(ID), value); }
std::string LanguageTools::LoadName(std::string_view ID, const Values& values) { return AssignTextByKeyDict(LoadLanguage(ID)->Name(), values); }
std::string LanguageTools::LoadName(const Row& row) { return row ? AssignText(symbolAssignValue, row->Name(), row->ID()) : std::string(noText); }
std::string LanguageTools::LoadName(const Row& row, std::string_view value) { return row ? row->NameWithAssignedValue(value) : std::string(noText); }
void LanguageTools::LoadNames(Texts& IDs) {
    for (std::string& id : IDs) id = LoadName(id);
}

std::string LanguageTools::LoadDescription(std::string_view ID, const Texts& values) { return LoadDescription(LoadLanguage(ID), values); }
std::string LanguageTools::LoadDescription(const Row& row, const Texts& values) { return row ? AssignText(symbolAssignValue, row->Description(), row->ID(), values) : std::string(noText); }
std::string LanguageTools::DescriptionByKey(const Row& row, const Values& values) { return row ? AssignTextByKeyDict(row->Description(), values) : std::string(noText); }
void LanguageTools::LoadDescriptions(Texts& IDs) {
    for (std::string& id : IDs) id = LoadDescription(id);
}

std::string LanguageTools::LoadFromBuildin(std::string_view key) {
    const Language* language = LanguageUsing();
    return language ? language->GetLanguageBuildin(key) : std::string(key);
}

std::string LanguageTools::AssignText(std::string_view symbol, std::string rawtext, std::string_view rawkey, const Texts& values) {
    if (rawtext.find('{') == std::string::npos) return rawtext;
    const Depth depth;
    const auto names = Service::String::strCropValues(rawtext, "{" + std::string(symbol), "}");
    for (std::size_t i = 0; i < names.size(); ++i) {
        const std::string& name = names[i];
        std::string text = name;
        if (name == rawkey || depth.now > deepestReference) engine::LogError("Cannot assign key => " + name);
        else if (symbol == symbolAssignName) text = LoadName(name);
        else if (symbol == symbolAssignDescription) text = LoadDescription(name);
        else if (!values.empty()) text = values[std::min(i, values.size() - 1)];
        ReplaceAll(rawtext, Mark(symbol, name), text);
    }
    return rawtext;
}

std::string LanguageTools::AssignTextByKeyDict(std::string rawtext, const Values& values) {
    for (const auto& [key, value] : values) ReplaceAll(rawtext, Mark(symbolAssignValue, key), value);
    return rawtext;
}

std::string LanguageTools::AssignTextWithFormula(std::string rawtext, const Service::Formula& formula) {
    using Shown = LanguageData::LanguageFomula;
    for (const std::string& name : Service::String::strCropValues(rawtext, "{f#", "}")) {
        if (!formula[name].isHave || (name != Shown::duration && name != Shown::value)) continue;
        const double value = formula[name].Value;
        ReplaceAll(rawtext, Mark(symbolAssignValueFromFormula, name), core::NumberText(name == Shown::duration ? value / 60 : value * 100));
    }
    return rawtext;
}

std::string LanguageTools::AssignTextWithRowData(std::string rawtext, const GameData& row) {
    for (const std::string& name : Service::String::strCropValues(rawtext, "{#", "}"))
        if (row.isHave(name) && !row.GetValue(name).empty()) ReplaceAll(rawtext, Mark(symbolAssignValueFromRowData, name), row.GetValue(name));
    return rawtext;
}

void LanguageTools::Reset() {
    m_Language.reset();
    m_LanguagesEnables.reset();
}
