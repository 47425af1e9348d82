// Sounds and effects at the steps of a hero's movements: a blow lands, a voice cheers. Clips call the steps by name.
//
//     if (const auto* set = Store::Animation().Find("cha_0")) Store::Animation().Event(set, figure, "hit");
#pragma once
#include "engine/Behaviour.h"
#include "engine/sound/SoundSource.h"
#include "foundation/sound/SoundData.h"
#include "gamedata/store/StoreObject.h"

class StoreAnimation : public engine::Behaviour {
public:
    ENUM_IN_CLASS(avatarbody, f_base, f_tophead, f_head, f_body, f_weaponleft, f_weaponright, f_foot, f_rotate, f_root)

    struct StepData {
        ENUM_IN_CLASS(spwanType, parentBody, targetBlock, originposition, parentRotate, blockstay)
        std::string stepName;
        SoundData clip;
        StoreObject spwan;
        spwanType spwantype{};  // where it appears
        avatarbody body{};
        FIELDS(stepName, clip, spwan, spwantype, body);
    };
    struct VoiceData {
        std::string voiceName;
        std::string own;  // suffix of each critter's own sound: "short" gives fox_short; the clip is for critters without one
        SoundData clip;
        FIELDS(voiceName, own, clip);
    };
    struct PreviewData {
        float previewSize = 1;
        bool isCustomCameraView = false;
        engine::Vec3 previewCameraPosition, previewCameraRotate;
        FIELDS(previewSize, isCustomCameraView, previewCameraPosition, previewCameraRotate);
    };
    struct ChatacterStep {
        std::string characterID;
        PreviewData Preview;
        std::vector<StepData> StepDatas;
        std::vector<VoiceData> Voices;
        FIELDS(characterID, Preview, StepDatas, Voices);
    };

    // The figure that moves, in a menu or in a match. Implemented in src/arena.
    class Figure {
    public:
        virtual ~Figure() = default;
        virtual engine::Node* GetNode() const = 0;                      // what plays the clips
        virtual engine::Node* Avatar() const { return GetNode(); }
        virtual engine::Node* Body(avatarbody) const { return GetNode(); }
        virtual bool isVoiceActive() const { return true; }
        virtual std::string_view Speaks() const { return {}; }          // prefix of its critter's sound names: "fox"
        // Only in matches; empty in menus.
        virtual bool isInMatch() const { return false; }
        virtual bool isHidden() const { return false; }                 // the hero is invisible to the local player
        virtual engine::Node* TargetBlock() const { return nullptr; }   // of the action that is shown
        virtual engine::Node* Block() const { return nullptr; }         // the one that it stands on
    };

    std::vector<ChatacterStep> ChatacterStepDatas;

    // The hero's own set, else the one without an ID, which also provides what the hero's own set lacks.
    const ChatacterStep* Find(std::string_view characterID) const;
    void Event(const ChatacterStep*, const Figure&, std::string_view stepName) const;
    engine::SoundSource* Voice(const ChatacterStep*, const Figure&, std::string_view voiceName) const;  // not playing yet

    FIELDS_AFTER(engine::Behaviour, ChatacterStepDatas);
};
