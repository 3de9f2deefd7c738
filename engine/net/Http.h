#pragma once

#include "engine/base/Jobs.h"

#include <string>
#include <string_view>
#include <utility>
#include <vector>

struct HttpReply {
	/// What went wrong: no connection, no answer, or an error status such as "HTTP 404". Empty when all went well.
	std::string error;
	int status = 0; ///< 0 when no answer came
	std::string body;
	std::vector<std::pair<std::string, std::string>> headers;

	/// The first header of this name in any case; "" without one.
	std::string Header(std::string_view name) const;
};

/// Transfers over HTTP and HTTPS, beside the main thread. A task awaits them:
/// `HttpReply reply = co_await Http::Post(url, text);`
/// They end with the game. A transfer in which nothing moves for a minute fails.
namespace Http {

/// Sends a JSON text.
Job<HttpReply> Post(std::string url, std::string json);
/// Fetches into a file, which is replaced only by a whole and successful answer. Follows redirects.
Job<HttpReply> Get(std::string url, std::string file);
/// Asks for the headers alone, for so many seconds at the most. Follows no redirects.
Job<HttpReply> Head(std::string url, double seconds = 5);

} // namespace Http
