#pragma once

#include "service/core/Spoiler.h"

/// The way of an HTTP request to its feature, and of the answer back.
namespace Service::Router {

/// The text of the answer, in the form that its caller checks; nothing for a path that the service does not know.
std::optional<std::string> Post(State &state, const std::string &path, std::string_view body, const Spoil &spoil);
/// How many bytes may come there, judged by a body's beginning: few paths take a large one, and only from a player with
/// a token that is alive. 0 for no more than usual.
size_t MostFrom(State &state, const std::string &path, std::string_view beginning);
std::optional<std::string> Get(State &state, const std::string &path);

} // namespace Service::Router
