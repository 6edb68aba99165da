#pragma once

// Absolute paths into the checkout and its build folder. The build writes them into one source
// file (Paths.cpp.in), so that all other objects are the same in every checkout.
namespace paths {

extern const char kResources[];      // the folder of pictures, sounds and texts
extern const char kServerData[];     // the folder of the stand-in server's tables
extern const char kServerProgram[];  // the stand-in server
extern const char kStartScript[];    // starts the game
extern const char kTestSounds[];     // the folder of the tones that the audio tests play

}  // namespace paths
