#pragma once

#include <string>

struct UserAdventureData;

// The run code is the run as the server fixed it at the entry: entry numbers, hero flag and one
// field for each stage, joined by ",". The battle saves it, and sends it back unchanged at the end.
//
//     "360:180,0,1_0_120:60_100001:2@100004:1_1:2:0:50,2_1_120:60_100121:1_0"
//
// Stores the code in the record, together with the entry numbers, hero flag and stages that it
// holds.
void readRunCode(std::string code, UserAdventureData& run);

// The run code that the device has kept; "" without one.
std::string savedRunCode();
// False for a code without a stage that has an enemy.
bool hasStage(std::string code);
