// The background of a page that lies over another one: the island, as blurred as behind the first page.
//
//     <Image name="behind" left="0 0" right="1 0" bottom="0 0" top="1 0"><BlurredIsland/></Image>
//
// Where there is no such picture it shows the world as it is.
#pragma once
#include "engine/widgets/Backdrop.h"
#include "screens/shared/world/MainWorld.h"

class BlurredIsland : public engine::Behaviour {
public:
    void Start() override {
        if (engine::Texture* island = MainWorld::BackgroundObject::Blurred())
            return void(GetNode()->Get<engine::Image>()->texture = island);
        auto* behind = GetNode()->GetOrAdd<engine::Backdrop>();
        behind->SetEnabled(false);
        behind->camera = engine::Camera::Main();  // without the page below
        behind->SetEnabled(true);
    }
};
