/*
 * Turns keys into finished texts: a row is looked up, resolves its own references, and then takes
 * in the values of the caller. References make this recursive, as AssignText calls LoadName or
 * LoadDescription, which read another row and so reach AssignText again; Depth ends that. The
 * language is worked out at the first question and kept until ChangeLanguage or Reset. Functions
 * that are given a null row answer with a fixed text.
 */
#include "gamedata/language/LanguageTools.h"

#include <algorithm>

#include "core/NumberText.h"
#include "engine/Log.h"
#include "foundation/settings/LanguageType.h"
#include "foundation/settings/PlayerConfigs.h"
#include "foundation/settings/ZarnikSetting.h"
#include "foundation/text/String.h"
#include "foundation/text/function_string.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/language/Language.h"
#include "gamedata/reward/GameReward.h"
#include "gamedata/store/Store.h"

namespace {

constexpr std::string_view noText = "lanuage null";
constexpr int deepestReference = 8;

using Service::String::ReplaceAll;

std::string Mark(std::string_view symbol, std::string_view name) { return "{" + std::string(symbol) + std::string(name) + "}"; }

// Stops texts that refer to one another in a circle.
struct Depth {
    // Each AssignText call on a text with a brace holds one Depth. If A names B and B names A, the
    // count grows by one per reference, until the ninth call puts in the bare key.
    static inline int now = 0;
    Depth() { ++now; }
    ~Depth() { --now; }
};

}  // namespace

const Language* LanguageTools::LanguageUsing() {
    // Only the type is kept; the language itself is searched in the catalogue each time and can be
    // none.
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
// A name that is no LanguageType gives none, which sends LanguageUsing to the default of the
// build.
const Language* LanguageTools::GetLanguage(std::string_view typeName) {
    const auto type = core::ValueOf<LanguageType>(typeName);
    return type ? GetLanguage(*type) : nullptr;
}

const std::vector<const Language*>& LanguageTools::LanguagesEnables() {
    if (!m_LanguagesEnables) {
        // An empty list in the build settings offers every enabled language. The pointers lead
        // into the catalogue, so Reset has to follow when its languages are replaced.
        m_LanguagesEnables.emplace();
        const auto& offered = ZarnikSetting::Instance().BuildData().LanguageList;
        for (const Language& l : Store::Game().Languages)
            if (l.isEnable && (offered.empty() || std::find(offered.begin(), offered.end(), l.languageType) != offered.end()))
                m_LanguagesEnables->push_back(&l);
    }
    return *m_LanguagesEnables;
}

void LanguageTools::ChangeLanguage(const Language& language, bool isHardRefresh) {
    m_Language.reset();
    // Saved before the refresh, since the next LanguageUsing reads the choice back from the
    // settings.
    PlayerConfigs::SetValue(PlayerConfigs::key::language, core::NameOf(language.languageType));
    isHardRefresh ? HardRefresh() : UpdateLanguage();
}

LanguageTools::Row LanguageTools::LoadLanguage(std::string_view ID, const GameData* row) {
    const Row text = LanguageData::GetLanguageData(ID);
    // A row of the table is shared, so the pushed data stays with the text for later readers of
    // this key.
    if (row) text->PushGameData(*row);
    return text;
}

std::string LanguageTools::LoadName(std::string_view ID) {
    const std::string name = LoadName(LoadLanguage(ID));
    return name.empty() ? std::string(ID) : name;
}
std::string LanguageTools::LoadName(std::string_view ID, std::string_view value) { return LoadName(LoadLanguage(ID), value); }
std::string LanguageTools::LoadName(std::string_view ID, const Values& values) {
    return AssignTextByKeyDict(LoadLanguage(ID)->Name(), values);
}
// With no values given, a value mark shrinks to its name: "{$count} coins" reads "count coins".
std::string LanguageTools::LoadName(const Row& row) {
    return row ? AssignText(symbolAssignValue, row->Name(), row->ID()) : std::string(noText);
}
std::string LanguageTools::LoadName(const Row& row, std::string_view value) {
    return row ? row->NameWithAssignedValue(value) : std::string(noText);
}
void LanguageTools::LoadNames(Texts& IDs) {
    for (std::string& id : IDs) id = LoadName(id);
}

std::string LanguageTools::LoadDescription(std::string_view ID, const Texts& values) { return LoadDescription(LoadLanguage(ID), values); }
std::string LanguageTools::LoadDescription(const Row& row, const Texts& values) {
    return row ? AssignText(symbolAssignValue, row->Description(), row->ID(), values) : std::string(noText);
}
std::string LanguageTools::DescriptionByKey(const Row& row, const Values& values) {
    return row ? AssignTextByKeyDict(row->Description(), values) : std::string(noText);
}
void LanguageTools::LoadDescriptions(Texts& IDs) {
    for (std::string& id : IDs) id = LoadDescription(id);
}

std::string LanguageTools::LoadDescriptionReward(const GameReward::RewardData& reward) {
    const std::string name = reward.Information().Name();
    const std::string amount = function_string::WithGroups(reward.Amount);
    if (reward.isInstead()) {
        const auto* hero = reward.CharacterData;
        return LoadDescription(hero ? "repeat_character" : "repeat_costume",
                               Values{{"character", hero ? hero->Name() : ""}, {"reward", name}, {"amount", amount}});
    }
    // An amount of 1 names the item alone; from 2 on, a text with name and amount is filled by
    // key.
    if (reward.Amount < 2) return LoadDescription("popup_reward", {name});
    return LoadDescription("popup_rewards", Values{{"amount", amount}, {"item", name}});
}

std::string LanguageTools::LoadFromBuildin(std::string_view key) {
    const Language* language = LanguageUsing();
    return language ? language->GetLanguageBuildin(key) : std::string(key);
}

LanguageTools::Texts LanguageTools::NamesOf(std::string_view symbol, std::string_view text) {
    const std::string start = "{" + std::string(symbol);
    Texts names;
    // The symbol must follow the brace directly, so "@" does not find "{d@act_9}". A repeated mark
    // is listed each time, and a mark without its closing brace ends the search.
    for (std::size_t at = text.find(start); at != text.npos; at = text.find(start, at)) {
        at += start.size();
        const std::size_t end = text.find('}', at);
        if (end == text.npos) break;
        names.emplace_back(text.substr(at, end - at));
    }
    return names;
}

std::string LanguageTools::AssignText(std::string_view symbol, std::string rawtext, std::string_view rawkey, const Texts& values) {
    if (rawtext.find('{') == std::string::npos) return rawtext;
    const Depth depth;
    // Listed before anything is replaced, so marks that come in with an inserted text are not
    // added. Repeats use up values: "{$a} {$a} {$b}" with 1, 2, 3 gives "1 1 3", as the first
    // round already replaces both a.
    const Texts names = NamesOf(symbol, rawtext);
    for (std::size_t i = 0; i < names.size(); ++i) {
        const std::string& name = names[i];
        std::string text = name;
        // A text that refers to itself, or nests too deep, shows the key in place of the mark.
        if (name == rawkey || depth.now > deepestReference) engine::LogError("Cannot assign key => " + name);
        else if (symbol == symbolAssignName) text = LoadName(name);
        else if (symbol == symbolAssignDescription) text = LoadDescription(name);
        else if (!values.empty()) text = values[std::min(i, values.size() - 1)];
        ReplaceAll(rawtext, Mark(symbol, name), text);
    }
    return rawtext;
}

// Marks whose key is not in the map stay as they are, unlike in AssignText.
std::string LanguageTools::AssignTextByKeyDict(std::string rawtext, const Values& values) {
    for (const auto& [key, value] : values) ReplaceAll(rawtext, Mark(symbolAssignValue, key), value);
    return rawtext;
}

std::string LanguageTools::AssignTextWithFormula(std::string rawtext, const Service::Formula& formula) {
    using Shown = LanguageData::LanguageFomula;
    for (const std::string& name : NamesOf(symbolAssignValueFromFormula, rawtext)) {
        // A mark for an absent entry, or for one that is not to be shown, stays in the text, so
        // that another row can still fill it.
        if (!formula[name].isHave || (name != Shown::duration && name != Shown::value)) continue;
        const double value = formula[name].Value;
        // A duration of 90 becomes 1.5, and a value of 0.25 becomes 25.
        ReplaceAll(rawtext, Mark(symbolAssignValueFromFormula, name), core::NumberText(name == Shown::duration ? value / 60 : value * 100));
    }
    return rawtext;
}

std::string LanguageTools::AssignTextWithRowData(std::string rawtext, const GameData& row) {
    for (const std::string& name : NamesOf(symbolAssignValueFromRowData, rawtext))
        if (row.isHave(name) && !row.GetValue(name).empty())
            ReplaceAll(rawtext, Mark(symbolAssignValueFromRowData, name), row.GetValue(name));
    return rawtext;
}

// Drops the language and the list of pointers together; both are worked out again at the next
// question. Loaded texts are not touched.
void LanguageTools::Reset() {
    m_Language.reset();
    m_LanguagesEnables.reset();
}
