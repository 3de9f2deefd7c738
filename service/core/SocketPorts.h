#pragma once

#include "engine/net/Sockets.h"
#include "service/core/Spoiler.h"

namespace Service {

/// The game server: a gate that names the connector's port, and the connector, on which players log in, make their game
/// requests and get their pushes.
class SocketPorts {
public:
	/// Throws when there are no ports.
	SocketPorts(State &state, Spoiler &spoiler);

	int GatePort() const { return gatePort; }
	bool Push(int64_t user, const std::string &route, const Json &body);

private:
	/// Who is at the other end of a connection.
	struct Peer {
		int64_t account = 0, user = 0;
		bool isInGame = false;
	};

	void Receive(Sockets::Link link, const SocketFrame &frame);
	Json Carry(const std::string &route, Call &call, Peer &peer) const;
	void Send(Sockets::Link link, SocketFrame answer, const Spoil &spoil);
	Sockets::Handlers Handlers();

	State &state;
	Spoiler &spoiler;
	std::atomic<int> gatePort = 0, connectorPort = 0;
	std::mutex mutex; ///< over the peers
	std::map<Sockets::Link, Peer> peers;
	Sockets sockets{Handlers()};
};

} // namespace Service
