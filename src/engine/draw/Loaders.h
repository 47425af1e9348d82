// How pictures, models and materials are found by name:
//
//     Load<Mesh>("models/critters/fox/knight")   the content builder's models
//     Load<Texture>("icons/bomb")                png or jpg
//     Load<Material>("materials/snow")           {"shader": "solid", "colors": {"top": "#dce8f4"}}
//     Load<Material>("glow")                     a plain material with this shader
//     Load<RenderTarget>("512x512")              one of this size
//
// A damaged asset is logged once and replaced by a garish placeholder.
#pragma once

namespace engine {

void AddDrawLoaders();

}  // namespace engine
