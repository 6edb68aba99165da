#pragma once

class CharacterStage;
class UserData;

// The characters' moves on the start check's stage.

// The chosen guest runs in from the right and joins the party.
void welcomeGuest(CharacterStage& stage, const UserData& user);
// The hero lines up the party and the guest, and leads them off to the right within three seconds.
// Two attendants come to see the party off.
void walkOff(CharacterStage& stage);
