#pragma once

// Brings the downloaded files up to date for a screen that can't begin without them, and shows in
// the shared popup how far that is. Once a frame, until it answers true.
bool downloadBehindPopup();
