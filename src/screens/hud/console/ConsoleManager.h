// The controls for the turns of this client's player: cards, abilities, things that are always at hand, the steps of the turn.
//
// The player selects one action at a time, and the board shows where it may go. Once a block is confirmed, the turn asks the console
// to use the action: it is paid for here, and only then sent.
#pragma once
#include "match/hand/Hand.h"
#include "screens/hud/console/AbilityConsoleManager.h"
#include "screens/hud/console/ConsoleKeeper.h"
#include "screens/hud/console/GuidelineManager.h"
#include "screens/hud/console/IdleItemConsole.h"
#include "screens/hud/console/InventoryManager.h"
#include "screens/hud/console/PocketItem.h"
#include "screens/hud/console/TurnStateDisplay.h"
#include "screens/hud/console/TurnTimerDisplay.h"
#include "screens/hud/console/UsingActionDisplay.h"
#include "screens/hud/console/VitalsDisplay.h"
#include "ui/Screen.h"
#include "ui/overlays/UI3DInterface.h"

class ConsoleManager : public Screen<ConsoleManager> {
public:
    static constexpr std::string_view source = "pages/ConsoleManager";

    engine::Ref<engine::Node> players;    // where the cards of all players stand
    engine::Ref<engine::Node> overBoard;  // what follows places on the board
    engine::Ref<UI3DInterface> vignette;  // all but a window is dark
    engine::Ref<engine::Node> t_mainconsole;
    engine::Ref<InventoryManager> Inventory;
    engine::Ref<AbilityConsoleManager> abilityConsole;
    engine::Ref<IdleItemConsole> idleItemConsole;
    engine::Ref<UsingActionDisplay> usingActionDisplay;
    engine::Ref<TurnTimerDisplay> turnTimerDisplay;
    engine::Ref<TurnStateDisplay> turnStateDisplay;
    engine::Ref<VitalsDisplay> vitals;
    engine::Ref<ConsoleKeeper> keeper;
    engine::Ref<GuidelineManager> guideline;
    engine::Ref<engine::Label> chosenName;  // of the selected action, on its plate
    engine::Ref<engine::Image> btn_cam;  // shows where the camera would go
    engine::Ref<engine::Node> leaving;   // the way out, while there is no page of settings

    void Init();  // when a match begins
    void EnableUIConsole(bool isShown);

    // The turn.
    void StartTurn();
    void EndTurn();
    void ActionBase(TurnState);
    void FinishState(TurnState, const ActionData*);
    void PlayerDie(bool isDead);
    void ClearOnGameOver();

    // What the player may do, and has chosen.
    bool isCanAction() const;
    bool IsCharging() const { return isCharging; }  // an ability that will be paid in a moment
    void SelectAction(ActionControl&, bool isSelectCurrent);  // a second tap on the same one takes it back
    void SelectActionCurrent();                               // the board shows its blocks anew
    void UnSelectAction();
    void ClearAction();
    ActionData* GetActionData() const { return m_actionData; }
    void UseAction(ActionData&, std::function<void()> paid);  // calls back once, or never if the turn ends before payment
    void CanNotUse(ActionData&, NotifType why);

    // What the player has.
    void UpdateEnergy(std::int32_t change);
    void AddNewActionCard(ActionData&);
    void UpdateActionAmount(const ActionData&, std::int32_t change);
    void Recycle(ActionData&);
    void Merge(const std::vector<Hand::Card>& materials, ActionData& output);  // nothing happens when one is missing
    void OnUpdateStatus();  // hearts, flags, buffs
    void RefreshAllActions();

    void OnCamara();
    std::vector<Sample> GetSamples() override;

    FIELDS_AFTER(Page, players, overBoard, vignette, t_mainconsole, Inventory, abilityConsole, idleItemConsole, usingActionDisplay,
                 turnTimerDisplay, turnStateDisplay, vitals, keeper, guideline, chosenName, btn_cam, leaving);
    CALLS_AFTER(Page, OnCamara);

private:
    void BackToFlow();
    void UseAbility(AbilityData&, std::function<void()> paid);
    void PayAbility(const AbilityData&);
    void UpdateCards();

    ActionData* m_actionData = nullptr;
    engine::Ref<ActionControl> current;  // the control that selected it
    bool isTurnActive = false, isUsedAction = false, isCharging = false, isRefreshing = false, isRefreshAgain = false;
};
