#pragma once

#include "service/core/Spoiler.h"

/// The way of an HTTP request to its feature, and of the answer back.
namespace Service::Router {

/// The text of the answer, in the form that its caller checks; nothing for a path that the service does not know.
std::optional<std::string> Post(State &state, const std::string &path, std::string_view body, const Spoil &spoil);
std::optional<std::string> Get(State &state, const std::string &path);

} // namespace Service::Router
