/*
 * Builds the box from a template, dresses it in the meshes for the given ID and plays its clips.
 * Create does the setup, including the camera picture, and afterwards the scene drives the box
 * through BoxAction.
 */
#include "screens/shared/opening/GachaOpeningBox.h"

#include <algorithm>

#include "engine/Template.h"
#include "screens/shared/CameraPicture.h"

GachaOpeningBox* GachaOpeningBox::Create(std::string_view gachaID, engine::Image& picture) {
    engine::Node* made = engine::Instantiate(engine::Load<engine::Template>("Prefabs/System/GachaOpeningBox"));
    auto* box = made ? made->Get<GachaOpeningBox>() : nullptr;
    if (!box) return nullptr;
    CameraPicture::KeepApart(*made);
    box->Init(gachaID);
    box->eye->GetOrAdd<CameraPicture>()->ShowIn(picture);
    return box;
}

void GachaOpeningBox::Init(std::string_view gachaID) {
    const auto own = std::ranges::find(Looks, gachaID, &Look::ID);
    // An unknown ID gets the first look, so Looks must have at least one entry.
    const Look& look = own == Looks.end() ? Looks.front() : *own;
    body->mesh = look.body;
    lid->mesh = look.lid;
    lid->GetNode()->SetActive(!look.lid.GetName().empty());
    isHinged = look.hinge.Length() > 0;
    // The parent moves to the hinge and the lid back by the same amount. The lid stays where it
    // was, but turning the parent now swings it about the hinge.
    lid->GetNode()->GetParent()->SetLocalPosition(look.hinge);
    lid->GetNode()->SetLocalPosition(-look.hinge);
    burst->SetActive(false);
    BoxAction(Boxaction::idle);
}

void GachaOpeningBox::BoxAction(Boxaction action) {
    anim->Stop();
    anim->Play("gacha_" + std::string(core::NameOf(action)) + (action == Boxaction::open && isHinged ? "_hinged" : ""));
    if (action == Boxaction::open) burst->SetActive(true);
}

void GachaOpeningBox::FastSpeed(float speed) { anim->speed = speed; }
