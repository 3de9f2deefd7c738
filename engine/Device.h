#pragma once

#include "engine/base/Json.h"

#include <string>

/// What the program knows of the machine it runs on.
namespace Device {

/// The system's language: "ChineseSimplified", "ChineseTraditional", or another one's code such as "en".
std::string Language();

/// Model, system, processor, memory, drawing and sensors under fixed names; facts that are not known are 0 or empty.
Json Describe();

} // namespace Device
