#pragma once

#include "service/core/State.h"

/// The private half of the service key in content/settings.json, with which our own service signs.
inline std::string DevelopmentKey() { return Service::State::Content("settings")["PrivateKey"].AsText(); }
