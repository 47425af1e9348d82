/*
 * Makes the user interface known to the engine in one call. StartUi brings up the game data first,
 * then hands over the types of pages and behaviours as lists of template arguments. Along the way
 * it hooks the reusable scroll views into the motion phase of the frame, adds the loader of the
 * layout looks, and sets the function through which buttons play their sounds. It keeps no state
 * of its own: what it sets up is held by the engine and the classes it calls.
 */
#include "ui/StartUi.h"

#include "engine/Frame.h"
#include "foundation/scene/Manager.h"
#include "foundation/sound/Sound.h"
#include "gamedata/StartGameData.h"
#include "ui/PageTools.h"
#include "ui/Parent.h"
#include "ui/language/LanguageLabelService.h"
#include "ui/language/LanguagePage.h"
#include "ui/layout/LayoutStyle.h"
#include "ui/layout/ScreenPadding.h"
#include "ui/lists/CenterScrollView.h"
#include "ui/lists/CenterScrollViewHightLight.h"
#include "ui/lists/Choice.h"
#include "ui/lists/Obj.h"
#include "ui/lists/ResetOnAwake.h"
#include "ui/lists/ReuseScrollViewFixSize.h"
#include "ui/lists/ScrollViewController.h"
#include "ui/lists/ScrollViewIndicator.h"
#include "ui/lists/UIDropDown.h"
#include "ui/lists/UITaps.h"
#include "ui/lists/ViewInFrame.h"
#include "ui/motion/AwakeAction.h"
#include "ui/motion/AwakeREUItween.h"
#include "ui/motion/RefreshSceneNode.h"
#include "ui/motion/SplineWalker.h"
#include "ui/overlays/DeviceEventTriggerService.h"
#include "ui/overlays/FocusTarget.h"
#include "ui/overlays/LoadingPage.h"
#include "ui/overlays/PopupInfoService.h"
#include "ui/overlays/TooltipsGraphic.h"
#include "ui/overlays/UI3DInterface.h"
#include "ui/overlays/UIAutoScaleSizeOnMoving.h"
#include "ui/popups/ConfirmPopup.h"
#include "ui/popups/InformationPopup.h"
#include "ui/popups/NotificationPopup.h"
#include "ui/popups/SystemAlertPopup.h"
#include "ui/widgets/DoubleClick.h"
#include "ui/widgets/DragObject.h"
#include "ui/widgets/DragToSpin.h"
#include "ui/widgets/FillScaleTexture.h"
#include "ui/widgets/LabelAutoAddDot.h"
#include "ui/widgets/LabelNumberRun_.h"
#include "ui/widgets/LastDotParagraphRuning.h"
#include "ui/widgets/ObjectEvents.h"
#include "ui/widgets/OnFinishSelfActive.h"
#include "ui/widgets/ResetTypewriterEffectOnAwake.h"
#include "ui/widgets/ServiceButtonColor.h"
#include "ui/widgets/ServiceButtonTexture.h"
#include "ui/widgets/TiledOffset.h"
#include "ui/widgets/UIArrowBar.h"
#include "ui/widgets/UIBtnToggle.h"
#include "ui/widgets/UIColorHandle.h"
#include "ui/widgets/UIMakerTools.h"

void StartUi() {
    StartGameData();
    // A behaviour that templates are to use has to stand in one of these lists, with its header
    // included above. The split into several calls only groups them.
    engine::AddBehaviourKinds<Page, PageTools, Parent, LayoutStyle>();
    // LanguageObj has no include of its own here; it comes in through LanguagePage.h.
    engine::AddBehaviourKinds<Manager, LoadingPage, LanguageLabelService, LanguagePage, LanguageObj>();
    engine::AddBehaviourKinds<PopupPage, ConfirmPopup, NotificationPopup, InformationPopup, SystemAlertPopup>();
    engine::AddBehaviourKinds<Choice, Obj, ObjectEvents, OnFinishSelfActive, UIMakerTools, ScreenPadding>();
    engine::AddBehaviourKinds<AwakeAction, AwakeREUItween, RefreshSceneNode, SplineWalker>();
    engine::AddBehaviourKinds<ReuseScrollView, ReuseScrollViewFixSize, ScrollViewController, ScrollViewIndicator, CenterScrollView>();
    engine::AddBehaviourKinds<CenterScrollViewHightLight, ResetScrollViewOnAwake, ResetTableOnAwake, UIDropDown, UITaps, ViewInFrame>();
    // Unlike its neighbours, this line adds a plain function to the work of the frame, not a kind
    // of behaviour.
    engine::AddFrameWork(engine::Phase::motion, RunReuseScrollViews, 1);
    engine::AddBehaviourKinds<UI3DInterface, DeviceEventTriggerService, PopupInfoService, TooltipsGraphic, TutorialRegisterTarget>();
    engine::AddBehaviourKinds<ServiceButtonTexture, ServiceButtonColor, UIBtnToggle, DoubleClick, DragObject, DragToSpin, UIArrowBar>();
    engine::AddBehaviourKinds<UIColorHandle, UIAutoScaleSizeOnMoving, TiledOffset, FillScaleTexture>();
    engine::AddBehaviourKinds<LabelAutoAddDot, LabelNumberRun_, LastDotParagraphRuning, ResetTypewriterEffectOnAwake>();
    LayoutLooks::AddLoader();
    engine::Button::playSound = [](std::string_view sound) {
        // A button without a sound of its own gets the default click, and the word "none" keeps it
        // silent. So "" plays sfx_click, "sfx_buy" would play sfx_buy, and "none" plays nothing.
        if (sound != "none") Sound::Play(sound.empty() ? "sfx_click" : sound);
    };
}
