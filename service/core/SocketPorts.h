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
	/// False when he has no game connection.
	bool Push(const Pushed &push);
	bool IsThere(int64_t user);

private:
	/// Who is at the other end of a connection.
	struct Peer {
		int64_t account = 0, user = 0;
		bool isInGame = false;
	};

	void Receive(Sockets::Link link, const SocketFrame &frame);
	void Serve(Sockets::Link link, const SocketFrame &request);
	Json Carry(const std::string &route, Call &call, Peer &peer) const;
	void Send(Sockets::Link link, SocketFrame answer, const Spoil &spoil);
	Sockets::Handlers Handlers();

	State &state;
	Spoiler &spoiler;
	std::atomic<int> gatePort = 0, connectorPort = 0;
	std::mutex mutex; ///< over the rest; never held while a request is carried out
	std::map<Sockets::Link, Peer> peers;
	uint32_t lastPush = 0;
	std::map<std::pair<Sockets::Link, uint32_t>, std::shared_ptr<void>> underWay; ///< pushes that have not arrived yet
	Sockets sockets{Handlers()};
};

} // namespace Service
