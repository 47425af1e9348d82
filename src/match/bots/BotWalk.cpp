/*
 * Chooses the block a bot walks to. OnWalk starts the walk on the board, applies what the settings
 * and a lesson demand, and leaves the rest to a Choosing object. That goes from the flag through
 * ever looser lists of blocks until one yields a target.
 */
#include "match/bots/BotWalk.h"

#include <algorithm>

#include "engine/Random.h"
#include "gamedata/GameConfigData.h"
#include "match/board/BlockAreaSystem.h"
#include "match/board/BlockManager.h"
#include "match/board/EnvironmentObj.h"
#include "match/bots/BotData.h"
#include "match/bots/BotSystem.h"
#include "match/player/PlayingData.h"

namespace BotWalk {
namespace {

class Choosing {
public:
    explicit Choosing(BotData& m) : mind(m), bot(m.playing), home(m.playing.block()), choise(m.GetChoise()) {}

    BlockObj* Run(const Blocks& open) {
        BlockObj* block = Choose(open);
        BotSystem::Say(bot, block ? "walk:" + std::string(thought) : "walk:nowhere");
        return block;
    }

private:
    BlockObj* Choose(const Blocks& open) {
        if (open.size() < 2) return engine::AnyOf(open);
        const Blocks friendly = BlockAreaSystem::Filter(open, [this](const BlockObj& b) { return IsFriendly(b); });
        if (choise == BotData::ChoiseCase::Random) {
            thought = "random";
            Blocks away = friendly;
            // Stays at home only when no other friendly block is open.
            std::erase(away, home);
            return away.empty() ? home : engine::AnyOf(away);
        }
        thought = "flag";
        if (BlockObj* flag = NextFlag(friendly)) return flag;
        const Blocks grass = BlockAreaSystem::OfType(friendly, BlockType::Grass);
        // Ordered from strict to loose; the last list also holds blocks that are not friendly.
        const std::pair<std::string_view, Blocks> ideas[] = {
            {"grass", OutofBorder(grass)}, {"inside", OutofBorder(friendly)}, {"friendly", friendly}, {"anywhere", open}};
        for (const auto& [idea, some] : ideas) {
            thought = idea;
            if (BlockObj* block = LookingForWalk(some, false)) return block;
        }
        thought = "stay";
        return LookingForWalk(open, true);
    }

    std::size_t Index() const { return choise == BotData::ChoiseCase::Perfect ? 1 : 0; }
    bool Chance(const std::vector<double>& percents) const { return percents[Index()] > engine::RandomWhole(0, 100); }

    // Nothing there hurts, and nothing beside it bites.
    bool IsFriendly(const BlockObj& block) const {
        // Only harmful things this bot can see count, so a hidden one doesn't keep it away. The
        // flytrap test on the neighbours has no such condition.
        return std::ranges::none_of(block.EnvironmentInBlock.EnvironmentObjs(),
                                    [this](const EnvironmentObj* e) {
                                        return e->ev.Addition == Addition::Negative && e->IsPlayerCanSee(bot);
                                    }) &&
               std::ranges::none_of(BlockAreaSystem::Around(block, 0, 1), [](const BlockObj* near) {
                   return near->BlockStatusData.isHaveEvirionmentCallEffect(CallEffect::flytrap);
               });
    }
    BlockObj* NextFlag(const Blocks& blocks) const {
        BlockObj* flag = BlockObj::GetBlock(PlayingRoom::BlockFlagID.Int());
        if (!flag || !BlockAreaSystem::isHaveBlock(flag, blocks)) return nullptr;
        // A flag on the border is sometimes passed over, by the odds for the bot's skill.
        return flag->BlockStatusData.isBorder() && Chance(GameConfigData::botLogic.ignore_flag_border) ? nullptr : flag;
    }
    Blocks OutofBorder(const Blocks& blocks) const {
        const double whole = BlockAreaSystem::WholeBorder();
        // At or above the threshold the border is no longer avoided: with a threshold of 3, a
        // value of 3 returns the list unchanged.
        return whole >= GameConfigData::botLogic.canstay_border[Index()]
                   ? blocks
                   : BlockAreaSystem::Filter_DiCut(blocks, BlockAreaSystem::GetBlockBorderisAvailableOnly());
    }
    BlockObj* LookingForWalk(Blocks blocks, bool isStayAllowed) const {
        // A single block is taken even if it is the bot's own and staying is not allowed.
        if (blocks.size() < 2) return engine::AnyOf(blocks);
        // At least two blocks are present here, so removing home still leaves one for front()
        // below.
        if (!isStayAllowed && Chance(GameConfigData::botLogic.cutout_oldstay)) std::erase(blocks, home);
        BlockObj* flag = BlockObj::GetBlock(PlayingRoom::BlockFlagID.Int());
        return flag && Chance(GameConfigData::botLogic.nearflag) ? BlockAreaSystem::Filter_NearestSorting(*flag, blocks).front()
                                                                 : engine::AnyOf(blocks);
    }

    BotData& mind;
    PlayingData& bot;
    BlockObj* home;
    const BotData::ChoiseCase choise;
    // Kept when Choose returns early because fewer than two blocks are open.
    std::string_view thought = "only way";  // which idea led to the choice
};

}  // namespace

Choice OnWalk(BotData& mind) {
    PlayingData& bot = mind.playing;
    BlockManager& board = *BlockAreaSystem::Board();
    const WalkType walk = WalkType(board.StartWalk(bot));
    // The board has settled the walk itself, so WalkPhase must not finish it again.
    if (walk != WalkType::normal) return {.walk = walk, .isMade = true};
    Blocks open = board.CanMove();
    const bool isNerfed = BotSetting::setting().isNerfBot;
    // With a goal of 3 points, a bot that has 2 may not step onto the flag.
    if (isNerfed && bot.stateData->WinnerPoint.CountPoint() + 1 >= PlayingSetting::maxWinnerPoint())
        std::erase(open, BlockObj::GetBlock(PlayingRoom::BlockFlagID.Int()));  // with this flag the bot would win
    if (BotData::StepData* step = mind.GetCurrentStep()) {
        // Marked even if the step names no usable block, so that it is dropped at the end of the
        // turn.
        step->isRuning = true;
        // The lesson's block is not compared with the open ones; only a red zone rules it out.
        if (BlockObj* fixed = BlockObj::GetBlock(step->walkBlockID); fixed && !fixed->BlockStatusData.isRedZone) return {fixed};
    }
    // A weakened bot that already has a point wanders at random instead of looking for the flag.
    if (isNerfed && bot.stateData->WinnerPoint.CountPoint() > 0 && !open.empty()) return {engine::AnyOf(open)};
    return {Choosing(mind).Run(open)};
}

}  // namespace BotWalk
