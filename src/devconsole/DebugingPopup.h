// A window of plain lines: what the room shares of the match, of a block or of a player.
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

    static void OnRoom();  // ten times a second
    static void OnBlock(const BlockObj&);
    static void OnPlaying(const PlayingData&);

    void open() override { refresh(); }
    void refresh();
    void copy();
    void Step() override { refresh(); }
    FIELDS_AFTER(PopupPage, lb_header, lb_message);
    CALLS_AFTER(PopupPage, copy);
};
