// Celebrates a new level or rank. It closes by itself; a tap closes it sooner. Meanwhile the music is quieter.
//
//     LevelUpPage::OpenLevel(28, [] { FillTheRest(); });
#pragma once
#include <functional>

#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "ui/Screen.h"

struct RankData;

class LevelUpPage : public Screen<LevelUpPage> {
public:
    static constexpr std::string_view source = "pages/LevelUpPage";

    engine::Ref<engine::Label> label_header, caption;  // the level; what it is called
    engine::Ref<engine::Image> rank, rankold;
    float value = 2.6f;  // seconds

    static void OpenLevel(std::int32_t level, std::function<void()> closed);
    static void OpenRank(const RankData* before, const RankData& now);

    void OnInit() override;
    void OnClose() override;
    engine::Routine OnLoad() override;
    std::vector<Sample> GetSamples() override;

    FIELDS_AFTER(Page, label_header, caption, rank, rankold, value);

private:
    std::int32_t level = 0;
    const RankData *before = nullptr, *now = nullptr;
};
