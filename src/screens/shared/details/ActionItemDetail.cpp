/*
 * Fills one detail page from an action, an ability or a block of the board. Each OpenDetail packs
 * its filling into a function and hands it to Begin, which stores it and calls onInit; OnInit puts
 * the optional parts back to hidden and then runs it. A block first passes through ShowBlock,
 * which adds a row of entries to pick from. Both ways end in Tell for the icon and texts and in
 * ShowProperties for the signs.
 */
#include "screens/shared/details/ActionItemDetail.h"

#include <algorithm>

#include "foundation/sound/Sound.h"
#include "gamedata/heroes/AbilityData.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/manual/ManualData.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/store/Store.h"
#include "match/board/BlockObj.h"
#include "match/board/EnvironmentObj.h"
#include "match/player/PlayingData.h"
#include "ui/lists/Choice.h"
#include "ui/lists/FillList.h"

namespace {
constexpr std::int32_t withThings = 620, withoutThings = 474;  // high
}

// The page fills itself later in the frame in which it opens.
void ActionItemDetail::Begin(std::function<void()> show, std::function<void()> onClosed) {
    // Stored before onInit is called, because OnInit takes its content from here.
    shown = std::move(show);
    m_onclose = std::move(onClosed);
    Sound::Play(Sound::Playlist().sfx_movepage);
    onInit();
}

void ActionItemDetail::OnInit() {
    // Takes back what an earlier opening may have switched on, so that a block's row or an
    // ability's energy doesn't stay for the next subject. This has to come before `shown`, which
    // switches on again what it needs.
    for (const auto& sample : {pProperty, pEnv}) sample->GetNode()->SetActive(false);
    energy->SetActive(false);
    uigridEnv->GetNode()->SetActive(false);
    window->SetHeight(withoutThings);
    if (shown) shown();
}

void ActionItemDetail::OnClose() {
    Sound::Play(Sound::Playlist().sfx_select);
    // The member is emptied before the call, so the callback runs once, and one that opens this
    // page again can leave a new callback without losing it.
    if (const auto closed = std::exchange(m_onclose, {})) closed();
}

void ActionItemDetail::Tell(engine::Texture* icon, const std::string& name, const std::string& description) {
    ui_imgIcon->texture = icon;
    ui_textheader->text = name;
    ui_textcontent->text = description;
}

void ActionItemDetail::OpenDetail(const ActionData& action, std::function<void()> onClosed) {
    // The action is captured by reference and read only when the page fills, so it has to outlive
    // this call.
    Begin([this, &action] {
        Tell(action.ActionIcon(), action.Name(), action.Description());
        ShowProperties(Properties::PropertiesOf(action));
    }, std::move(onClosed));
}

void ActionItemDetail::OpenDetail(const AbilityData& ability, std::function<void()> onClosed) {
    Begin([this, &ability] {
        Tell(ability.AbilityIcon(), ability.Name(), ability.Description());
        energy->SetActive(true);
        ui_textEnergy->text = std::to_string(ability.EnergyCharge);
        const PlayingData* me = PlayingData::player.get();
        // Without a player or its state the cost isn't marked. With 3 energy a cost of 4 turns
        // red; with 4 it doesn't.
        const bool isShort = me && me->stateData && me->stateData->EnergyCharge.Int() < ability.EnergyCharge;
        ui_textEnergy->color = isShort ? color_Negative : engine::Color();
        const ActionData* action = ability.action();
        ShowProperties(action ? Properties::PropertiesOf(*action) : std::vector<Properties::Property>());
    }, std::move(onClosed));
}

void ActionItemDetail::OpenDetail(const BlockObj& block, std::function<void()> onClosed) {
    // Everything is copied out of the block now, so the page doesn't need the block when it fills
    // later.
    std::vector<Entry> entries;
    const auto add = [&](const auto& row) {
        entries.push_back({row.Icon(), row.Name(), row.Description(), ManualData::GetManualData(row.ID).m_Property});
    };
    // Blocks are compared by address. Things that the player can't see are left out, so the
    // details don't give them away. The ground is added after them, which makes a visible thing
    // the first entry shown.
    for (const EnvironmentObj* there : EnvironmentObj::Environments())
        if (&there->block == &block && there->isPlayerCanSee()) add(there->ev);
    if (const BlockData* ground = block.BlockData()) add(*ground);
    Begin([this, entries] { ShowBlock(entries); }, std::move(onClosed));
}

void ActionItemDetail::ShowBlock(const std::vector<Entry>& entries) {
    // Keys of all entries together, since one entry can fade another's sign: grass with "Show"
    // under something with "Hide" gets a faded "Show".
    std::vector<std::string> defines;
    for (const Entry& entry : entries) defines.insert(defines.end(), entry.properties.begin(), entry.properties.end());
    const auto choose = [this, defines](const Entry& entry) {
        Tell(entry.icon, entry.name, entry.description);
        ShowProperties(Properties::PropertiesOf(entry.properties, defines));
    };
    uigridEnv->GetNode()->SetActive(true);
    window->SetHeight(withThings);
    DetailObj* first = nullptr;
    FillList(*uigridEnv, pEnv, entries, [&](DetailObj& cell, const Entry& entry) {
        if (!first) first = &cell;
        cell.picture->texture = entry.icon;
        // Copies of the entry and of `choose` go into the cell, as the tap comes long after this
        // method has returned.
        cell.tell = [choose, entry] { choose(entry); };
    });
    // No cell means no entries, so front() below has something to return. A single entry is
    // explained without being marked as chosen.
    if (!first) return;
    if (entries.size() > 1) Choice::Choose(*first);
    choose(entries.front());
}

void ActionItemDetail::ShowProperties(const std::vector<Properties::Property>& list) {
    const auto& signs = Store::Game().actIcons;
    const auto find = [&](const std::string& key) { return std::ranges::find(signs, key, &MatchLooks::ActIcon::Key); };
    std::vector<Properties::Property> known = list;
    // Keys without a sign go first; the cells below dereference the result of `find` without
    // testing it.
    std::erase_if(known, [&](const auto& p) { return find(p.key) == signs.end(); });
    constexpr std::int32_t negative = 1;
    FillList(*uigridProperty, pProperty, known, [&](DetailObj& cell, const Properties::Property& property) {
        const MatchLooks::ActIcon& sign = *find(property.key);
        cell.word->text = property.message.empty() ? LanguageTools::LoadName(sign.Key) : property.message;
        cell.picture->texture = sign.Icon;
        // Fading wins over the sign's own red or green.
        cell.word->color = property.isFaded ? color_Fade : sign.Addition == negative ? color_Negative : color_Positive;
    });
}

std::vector<Page::Sample> ActionItemDetail::GetSamples() {
    return {{"action", [this] {
                 if (const ActionData* action = ActionData::GetActionData("act_1")) OpenDetail(*action);
             }},
            {"block", [this] {
                 // Built straight from the data rows, without a board; an ID that has no row is
                 // skipped.
                 std::vector<Entry> entries;
                 for (const char* id : {"block_grass", "block_pond"})
                     if (const BlockData* row = BlockData::GetBlockData(id))
                         entries.push_back({row->Icon(), row->Name(), row->Description(), ManualData::GetManualData(id).m_Property});
                 Begin([this, entries] { ShowBlock(entries); }, {});
             }}};
}
