#pragma once

#include "service/core/Spoiler.h"

/// The way of an HTTP request to its feature, and of the answer back.
namespace Service::Router {

/// The text of the answer, in the form that its caller checks; nothing for a path that the service does not know.
std::optional<std::string> Post(State &state, const std::string &path, std::string_view body, const Spoil &spoil);
/// Whether a large body may come there, judged by its beginning: few paths take one, and only from a player with a
/// token that is alive.
bool MayUpload(State &state, const std::string &path, std::string_view beginning);
std::optional<std::string> Get(State &state, const std::string &path);

} // namespace Service::Router
