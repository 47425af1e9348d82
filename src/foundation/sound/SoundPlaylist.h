// The catalogue of sounds by their purpose. Authored in SoundPlaylist.prefab.
//
//     Sound::Play(Sound::Playlist().sfx_click);
#pragma once
#include "engine/Behaviour.h"
#include "engine/Ref.h"
#include "engine/sound/SoundSource.h"
#include "foundation/sound/SoundData.h"

// Holds the game's sounds as named fields and plays clips on one source. A caller takes an entry
// from playlist, either directly as a field, through a random accessor or by name with Find. The
// entry's getclip then gives the clip that goes to Play. Entries only describe sounds, so choosing
// one plays nothing. The background music and SoundOther are plain data that neither Find nor Play
// reads.
class SoundPlaylist : public engine::Behaviour {
public:
    // Music is held as a sound asset and not as a SoundData, so it has no tag, variants or path,
    // and Playlist::Find can't reach it.
    struct Backgrounds {
        engine::Asset<engine::Sound> bgm_mainmenu;
        FIELDS(bgm_mainmenu);
    };
    // Entries are stored by value, so a pointer or reference to one points into this object and
    // must not be kept longer than it, nor across a change of the list it came from. The exception
    // is the shared empty entry that stands in for an empty list.
    struct Playlist {
        // Each of these is one entry, though it can still vary: its own takes count makes getclip
        // choose among numbered files. The lists below instead choose among whole entries, each
        // with its own path and takes.
        SoundData sfx_click, sfx_select, sfx_onTurn, sfx_onEndTurn, sfx_onChangeState, sfx_timeout, sfx_whistle, sfx_timeWarning,
            sfx_welcome, sfx_room_matching, sfx_room_letgo_onReady, sfx_room_letgo_onAllReady, sfx_room_letgo_startEffect,
            sfx_room_letgo_stayEffect, sfx_room_letgo_numbercountdown, sfx_room_letgo_startgame, sfx_runingPoints, sfx_movepage,
            sfx_poppage, sfx_pickup, sfx_openBag, sfx_get_lvup, sfx_get_characterlvup, sfx_reward_lvup, sfx_claim_lvup, sfx_unlock,
            sfx_reward_small, sfx_reward_medium, sfx_reward_big, sfx_get_reward, sfx_get_gem, sfx_blessing, sfx_get_winstreakpoint,
            sfx_get_winstreakreward, sfx_buy, sfx_reward_exp_update_pilot, sfx_reward_exp_update_real, sfx_rankShowup, sfx_rankRunning,
            sfx_rankUp, sfx_mvpShowup, sfx_tutorial_open_longdialog, sfx_tutorial_open_shortdialog, sfx_tutorial_next,
            sfx_tutorial_objective_open, sfx_tutorial_objective_active, sfx_tutorial_objective_complete, sfx_tutorial_objective_completeall,
            sfx_message_onchatbar, sfx_message_onchatbox, sfx_ping, sfx_deadping, sfx_pin, sfx_notif, sfx_loginfinish, sfx_loginfail,
            sfx_disconnect, sfx_error_network, sfx_player_join_room, sfx_player_exit_room, sfx_openBlockGetReward, sfx_movebody,
            sfx_blockselect, sfx_rampagepoint, sfx_flagwin, sfx_flaglose, sfx_winner, sfx_loser, sfx_energyChange, sfx_energyAccept,
            sfx_energyMovefinish, sfx_skillReady, sfx_combatSchema, sfx_combatAnimation, sfx_leaf, sfx_starttaunt, sfx_readyGo,
            sfx_groundUp, sfx_openPocket, sfx_unhide, sfx_senditem, sfx_baseballhit, sfx_boom, sfx_airbooming, sfx_gunatk, sfx_meleeHit,
            sfx_meleeSword, sfx_heal, sfx_powerup, sfx_lighting, sfx_scaner, sfx_armor, sfx_armorDis, sfx_trapBoom, sfx_dig, sfx_earthquake;
        // Several variants of the same sound.
        std::vector<SoundData> sfx_hits, sfx_hitOpenblocks, sfx_hitShocks, sfx_rea_CrowdApplauseOnHits, sfx_papers, sfx_throls,
            sfx_openBlocks, sfx_gameActivitys;

        // One of them at random; an empty one if the list is empty.
        const SoundData& sfx_hit() const { return Any(sfx_hits); }
        // The accessor and its list are spelled differently. Find knows only the field, so
        // "sfx_hitOpenblocks" gives a random entry, while "sfx_hitOpeblock" gives null.
        const SoundData& sfx_hitOpeblock() const { return Any(sfx_hitOpenblocks); }
        // Each call draws again, so keep the reference if the same entry is needed twice.
        const SoundData& sfx_hitShock() const { return Any(sfx_hitShocks); }
        const SoundData& sfx_rea_CrowdApplauseOnHit() const { return Any(sfx_rea_CrowdApplauseOnHits); }
        const SoundData& sfx_paper() const { return Any(sfx_papers); }
        // Two lists, sfx_openBlocks and sfx_gameActivitys, have no accessor like this one; Find
        // draws from them by field name.
        const SoundData& sfx_throl() const { return Any(sfx_throls); }

        // Finds a sound by its field's name, as used in templates: "sfx_click". None if it doesn't exist.
        const SoundData* Find(std::string_view name) const;

        // Find compares names with this list, so a new sound must be added both to the
        // declarations above and here, or looking it up by name gives null. Renaming a field also
        // changes the text by which templates must ask for it.
        FIELDS(sfx_click, sfx_select, sfx_onTurn, sfx_onEndTurn, sfx_onChangeState, sfx_timeout, sfx_whistle, sfx_timeWarning, sfx_welcome,
               sfx_room_matching, sfx_room_letgo_onReady, sfx_room_letgo_onAllReady, sfx_room_letgo_startEffect, sfx_room_letgo_stayEffect,
               sfx_room_letgo_numbercountdown, sfx_room_letgo_startgame, sfx_runingPoints, sfx_movepage, sfx_poppage, sfx_pickup,
               sfx_openBag, sfx_get_lvup, sfx_get_characterlvup, sfx_reward_lvup, sfx_claim_lvup, sfx_unlock, sfx_reward_small,
               sfx_reward_medium, sfx_reward_big, sfx_get_reward, sfx_get_gem, sfx_blessing, sfx_get_winstreakpoint,
               sfx_get_winstreakreward, sfx_buy, sfx_reward_exp_update_pilot, sfx_reward_exp_update_real, sfx_rankShowup, sfx_rankRunning,
               sfx_rankUp, sfx_mvpShowup, sfx_tutorial_open_longdialog, sfx_tutorial_open_shortdialog, sfx_tutorial_next,
               sfx_tutorial_objective_open, sfx_tutorial_objective_active, sfx_tutorial_objective_complete,
               sfx_tutorial_objective_completeall, sfx_message_onchatbar, sfx_message_onchatbox, sfx_ping, sfx_deadping, sfx_pin, sfx_notif,
               sfx_loginfinish, sfx_loginfail, sfx_disconnect, sfx_error_network, sfx_player_join_room, sfx_player_exit_room,
               sfx_openBlockGetReward, sfx_movebody, sfx_blockselect, sfx_rampagepoint, sfx_flagwin, sfx_flaglose, sfx_winner, sfx_loser,
               sfx_energyChange, sfx_energyAccept, sfx_energyMovefinish, sfx_skillReady, sfx_combatSchema, sfx_combatAnimation, sfx_leaf,
               sfx_starttaunt, sfx_readyGo, sfx_groundUp, sfx_openPocket, sfx_unhide, sfx_senditem, sfx_baseballhit, sfx_boom,
               sfx_airbooming, sfx_gunatk, sfx_meleeHit, sfx_meleeSword, sfx_heal, sfx_powerup, sfx_lighting, sfx_scaner, sfx_armor,
               sfx_armorDis, sfx_trapBoom, sfx_dig, sfx_earthquake, sfx_hits, sfx_hitOpenblocks, sfx_hitShocks, sfx_rea_CrowdApplauseOnHits,
               sfx_papers, sfx_throls, sfx_openBlocks, sfx_gameActivitys);

    private:
        // Gives a reference even for an empty list, so the accessors above need no check of their
        // own.
        static const SoundData& Any(const std::vector<SoundData>&);
    };
    // Pairs a label with a node of the scene. It holds no clip or path, unlike SoundData.
    struct SoundRef {
        std::string name;
        engine::Ref<engine::Node> refobject;
        FIELDS(name, refobject);
    };
    // One named set of such references; the order of Refs is the order in which they are listed.
    struct SoundGroupOther {
        std::string groupname;
        std::vector<SoundRef> Refs;
        FIELDS(groupname, Refs);
    };

    Backgrounds backgroundmusic;
    Playlist playlist;
    // Neither Play nor Playlist::Find looks here, so editing these groups doesn't change what
    // those two do.
    std::vector<SoundGroupOther> SoundOther;  // for designers
    // May be unset: Play tests it first and then does nothing, without an error.
    engine::OptionalRef<engine::SoundSource> audioSource;

    // Takes a clip and not a SoundData, so isEnable and isPlay of the entry are not looked at
    // here; a caller that cares about them must check before the call.
    void Play(engine::Sound*);  // plays it once, on its own source
    FIELDS_AFTER(engine::Behaviour, backgroundmusic, playlist, SoundOther, audioSource);
};
