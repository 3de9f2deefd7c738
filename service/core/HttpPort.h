#pragma once

#include "service/core/Spoiler.h"

#include <memory>

namespace Service {

/// The service's web server, on a free port of 127.0.0.1 for as long as this lives.
class HttpPort {
public:
	/// Throws when there is no port.
	HttpPort(State &state, Spoiler &spoiler);
	~HttpPort();
	int Port() const;

private:
	struct Server;
	std::unique_ptr<Server> server;
};

} // namespace Service
