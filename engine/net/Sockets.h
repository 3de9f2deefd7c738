#pragma once

#include "engine/net/Frame.h"

#include <functional>
#include <memory>
#include <string>

/// TCP connections that carry frames, on a thread of their own. Each sends heartbeats, and ends when the other side
/// falls silent or sends what is no frame. They all end with this object. Safe from any thread.
///
/// Those that arrive are strangers, who may send little. When there are dozens, whoever was silent longest has to go.
class Sockets {
public:
	using Link = int; ///< names one connection

	/// They are called on the sockets' thread. `closed` also tells of a connection that could not be made.
	struct Handlers {
		std::function<void(Link)> opened;
		std::function<void(Link, SocketFrame)> received;
		std::function<void(Link)> closed;
	};
	/// Real seconds.
	struct Pace {
		double heartbeat, silence;
	};

	explicit Sockets(Handlers handlers, Pace pace = {10, 30});
	/// Not from a handler.
	~Sockets();

	/// Takes connections on a free port of 127.0.0.1, and gives that port; 0 when there is none.
	int Listen();
	void Connect(const std::string &host, int port);
	/// He is no stranger any more.
	void Trust(Link link);
	/// False when the frame is too large.
	bool Send(Link link, const SocketFrame &frame);

private:
	class Connection;
	struct State;
	std::unique_ptr<State> state;
};
