/*
 * Fills the tuning groups from the rows of a table. InitDataTable takes the rows in order, skips
 * the disabled ones and gives the Formula text of the others to the reader stored under their key.
 * A reader made by Into replaces a whole group, the one for bots checks its pairs first, and news
 * goes on to a callback.
 */
#include "gamedata/GameConfigData.h"

#include <map>
#include <stdexcept>

namespace {

using Reader = std::function<void(const std::string&)>;

// A new record of the group: the defaults, then what the text names.
template <class T> Reader Into(T& group) {
    // Reads into a new record, so a text that throws leaves the group untouched. A second row for
    // the same group starts from the defaults again: if it names only max_lv, max_energy is back
    // at 12. The group is held by reference and must outlive the reader.
    return [&group](const std::string& json) {
        T fresh;
        core::FromJson(json, fresh, {.file = "Formula"});
        group = std::move(fresh);
    };
}

// Each pair must have two numbers, since bots read both.
void ReadBotLogic(const std::string& json) {
    using Logic = GameConfigData::BotLogic;
    Logic fresh;
    // Fills the local record first, so that botLogic changes only after the pairs have passed. A
    // pair of {20} throws, {20, 0} is accepted.
    Into(fresh)(json);
    for (const Logic::Pair* pair : {&fresh.angry_random_atk_start, &fresh.angry_random_atk_percount, &fresh.hackweapon, &fresh.nearflag,
                                    &fresh.ignore_flag_border, &fresh.cutout_oldstay, &fresh.canstay_border})
        if (pair->size() != 2) throw std::runtime_error("a pair has " + std::to_string(pair->size()) + " numbers");
    GameConfigData::botLogic = std::move(fresh);
}

const std::map<std::string, Reader, std::less<>>& GroupReaders() {
    namespace G = GameConfigData;
    static const std::map<std::string, Reader, std::less<>> readers{
        {"player", Into(G::player)},
        {"divice_limit_quality", Into(G::diviceLimitQuality)},
        {"firsttime", Into(G::firstTime)},
        {"timing", Into(G::timimg)},
        {"bot_join", Into(G::botJoin)},
        {"bot_logic", ReadBotLogic},
        {"endgamereward", Into(G::endgameReward)},
        {"jigsaw_recycle_rate", Into(G::recycle)},
        {"gacha_rate", Into(G::gacha)},
        {"characterUpgrade", Into(G::characterUpgrade)},
        {"winStreak", Into(G::winStreak)},
        {"missionConfig", Into(G::missionConfig)},
        {"missionBonus", Into(G::missionBonus)},
        {"news", [](const std::string& json) { if (!json.empty()) G::readNews(Service::Formula::JsonToFormulas(json)); }},
    };
    return readers;
}

}  // namespace

void GameConfigData::InitDataTable(const GameDataTable& table) {
    for (const GameData& row : table.GetTable()) {
        const std::string& key = row.GetValue("Key");
        try {
            const auto isEnable = core::ReadFlag(row.GetValue("isEnable"));
            if (!isEnable) throw std::runtime_error("isEnable is neither True nor False");
            if (!*isEnable) continue;
            // A key without a reader is passed over silently, though its isEnable cell must still
            // be readable.
            if (const auto reader = GroupReaders().find(key); reader != GroupReaders().end()) reader->second(row.GetValue("Formula"));
        } catch (const std::exception& e) {
            // Puts the key in front of the reason. Groups from earlier rows keep their new values.
            throw std::runtime_error(key + ": " + e.what());
        }
    }
}
