#pragma once

#include <string>

// Numbers that outlast the run, by name: where a list was left, and the like. For the main thread.
namespace engine::store {

float number(const std::string& key, float otherwise = 0);
void setNumber(const std::string& key, float value);

}  // namespace engine::store
