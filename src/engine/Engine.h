// Starts every module of the engine: loaders, motion, sound, the interface. Further calls do nothing.
//
//     engine::StartEngine();
//     engine::OpenWindow({.title = "TheZarnik"});
//     engine::Mixer::Get().Open();
//     engine::AddScene("boot", "scenes/Boot");
//     engine::LoadScene("boot");
//     while (!engine::HasEnded()) engine::RunFrame();
//     engine::CloseGame();
#pragma once

namespace engine {

void StartEngine();
// False in tools that only read the game's content.
bool IsPlaying();

}  // namespace engine
