#pragma once

#include "engine/Node.h"

// Lays a picture over a button and fades it in and out once a second, to draw the eye.
void addBlinkingLight(engine::Node& button, const char* picture);
