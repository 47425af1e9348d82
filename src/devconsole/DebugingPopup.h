// A window with the shared state of the match, of a block or of a player, as plain lines.
//
//     DebugingPopup::OnBlock(block);
#pragma once
#include "engine/widgets/Label.h"
#include "ui/popups/PopupPage.h"

class BlockObj;
class PlayingData;

class DebugingPopup : public PopupPage {
public:
    engine::Ref<engine::Label> lb_header, lb_message;

    static void OnRoom();  // updated ten times a second
    static void OnBlock(const BlockObj&);
    static void OnPlaying(const PlayingData&);

    void open() override { refresh(); }
    void refresh();
    void copy();
    void Step() override { refresh(); }
    FIELDS_AFTER(PopupPage, lb_header, lb_message);
    CALLS_AFTER(PopupPage, copy);
};
