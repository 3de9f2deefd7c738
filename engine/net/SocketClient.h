#pragma once

#include "engine/base/Json.h"

#include <functional>
#include <memory>
#include <string>

/// One connection to a server that answers requests and pushes messages, both by route. It belongs to the main thread,
/// and calls back there. Nothing is called back once it is disconnected or gone.
class SocketClient {
public:
	using Handler = std::function<void(const Json &body)>;

	SocketClient();
	~SocketClient();

	/// `greeted` is called when the server has answered the handshake; `lost` when the connection cannot be made, or
	/// ends from the other side.
	void Connect(const std::string &host, int port, std::function<void()> greeted, std::function<void()> lost = {});
	void Disconnect();
	bool IsConnected() const;

	/// Without a connection nothing is sent.
	void Request(std::string route, Json body, Handler answered);
	/// For pushes on this connection, in place of an earlier handler of that route.
	void On(std::string route, Handler pushed);

private:
	struct Session;
	std::shared_ptr<Session> session;
};
