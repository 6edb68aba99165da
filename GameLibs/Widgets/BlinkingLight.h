#pragma once

#include "engine/Node.h"

// Lays a picture over a button and lets it blink once a second, to draw the eye.
void addBlinkingLight(engine::Node& button, const char* picture);
