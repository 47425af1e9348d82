/*
 * Shows the large words of a turn for timeWaiting seconds, then hides them and runs the caller's
 * callback. Show does the part that all kinds share: colours, text, sound and clip.
 */
#include "screens/hud/alerts/TurnAlert.h"

#include "foundation/settings/GameSetting.h"
#include "foundation/sound/Sound.h"
#include "gamedata/language/LanguageTools.h"
#include "match/turn/TurnBaseManager.h"

void TurnAlert::ChangeTurnAlertDisplay(turnAlertDisplay status, std::function<void()> callback) {
    const TurnBaseManager* turn = TurnBaseManager::Get();
    // Handled before the checks below, so that an alert can be closed even when there is no turn
    // manager any more.
    if (status == turnAlertDisplay::None) {
        if (hiding) hiding->StopAndDelete();
        return t_page->SetActive(false);
    }
    // A request that is skipped here never runs its callback.
    if (GameSetting::setting().isIgnoreTurnAlert || !turn || !turn->IsReady() || t_page->IsActiveSelf()) return;
    t_page->SetActive(true);
    const auto& sounds = Sound::Playlist();
    if (status == turnAlertDisplay::StartTurn) Show("AnimStartTurn", sounds.sfx_onTurn, color_StartTurn, "lb_yourturn");
    if (status == turnAlertDisplay::TimedOut) Show("AnimStartTurn", sounds.sfx_timeout, color_TimedOut, "lb_timeout");
    if (status == turnAlertDisplay::EndTurn) Show("AnimEndTurn", sounds.sfx_onEndTurn, color_EndTurn, "lb_endturn");
    hiding = Service::Timmer::Wait(timeWaiting, GetNode(), [this, callback = std::move(callback)] {
        // Hidden before the callback runs, so that the callback can open another alert; it would
        // be skipped while the page is active.
        t_page->SetActive(false);
        if (callback) callback();
    });
}

void TurnAlert::Show(std::string_view clip, const SoundData& sound, const engine::Asset<engine::Paint>& paint, std::string_view key) {
    ui_bgTurnStatus->paint = paint;
    lb_turnStatusDisplay->text = LanguageTools::LoadName(key);
    lb_turnStatusDisplay->color = paint->text;
    lb_turnStatusDisplay->effectColor = paint->outline;
    Sound::Play(sound);
    anim->Stop();
    anim->Play(clip);
}
