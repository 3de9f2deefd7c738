/*
 * Keeps one connection as a Session that holds handlers by request id and by route. What the
 * Sockets report is passed to the main thread, where Session::Take and Lose call back; a weak
 * pointer drops calls for a session that is gone. Beside that, Unanswered notes under its own
 * mutex which replies are still due, so that the network side can update it at once.
 */
#include "engine/net/SocketClient.h"

#include "engine/net/Network.h"
#include "engine/net/Sockets.h"
#include "engine/net/Traffic.h"

#include <map>
#include <mutex>
#include <set>

using Kind = SocketFrame::Kind;

namespace {

constexpr Sockets::Link OnlyLink = 1;
constexpr uint32_t HelloID = 0;

/// The requests to which nothing has come back yet, for frames that wait for them.
class Unanswered : public std::enable_shared_from_this<Unanswered> {
public:
	// Once the connection is over nothing is noted any more, and the condition for Traffic holds
	// at once, so nobody waits for a reply that cannot come.
	void Add(uint32_t id) {
		{
			std::lock_guard lock(mutex);
			if (!isOver) ids.insert(id);
		}
		Traffic::Expect([self = shared_from_this(), id] {
			std::lock_guard lock(self->mutex);
			return !self->ids.contains(id);
		});
	}
	void Remove(uint32_t id) {
		std::lock_guard lock(mutex);
		ids.erase(id);
	}
	void End() {
		std::lock_guard lock(mutex);
		ids.clear();
		isOver = true;
	}

private:
	std::mutex mutex;
	std::set<uint32_t> ids;
	bool isOver = false;
};

} // namespace

struct SocketClient::Session {
	std::function<void()> greeted, lost;
	std::map<uint32_t, Handler> requests;
	std::map<std::string, Handler> routes;
	// Counted up before use, so requests begin at 1 and 0 stays with the handshake.
	uint32_t lastID = HelloID;
	bool isConnected = false;
	std::shared_ptr<Unanswered> unanswered = std::make_shared<Unanswered>();
	// Declared last, so it is destroyed first, while the other members still stand.
	std::unique_ptr<Sockets> sockets;

	~Session() { unanswered->End(); }

	void Take(const SocketFrame &frame) {
		// Only the first Hello greets; the exchange leaves the connection marked at the same time.
		if (frame.kind == Kind::Hello && !std::exchange(isConnected, true)) {
			greeted();
		} else if (frame.kind == Kind::Answer) {
			// Taken out of the map before the call, so each request is answered once and its
			// handler may send new ones. Unknown ids are passed over.
			if (auto request = requests.extract(frame.id); request && request.mapped()) request.mapped()(frame.body);
		} else if (auto route = routes.find(frame.route); frame.kind == Kind::Push && route != routes.end()) {
			// Calls a copy, since the handler may replace itself through On and would else be
			// destroyed while it runs.
			Handler(route->second)(frame.body);
		}
	}

	// Open requests are dropped without a call; the owner learns of the end through `lost` alone.
	void Lose() {
		isConnected = false;
		requests.clear();
		if (lost) lost();
	}
};

SocketClient::SocketClient() = default;
SocketClient::~SocketClient() = default;

void SocketClient::Connect(const std::string &host, int port, std::function<void()> greeted,
                           std::function<void()> lost) {
	// Replaces an earlier session together with its handlers, so routes have to be set anew with
	// On after each Connect.
	session = std::make_shared<Session>();
	session->greeted = std::move(greeted);
	session->lost = std::move(lost);
	// Only the main thread takes hold of the session: on another it could end, and with it that very thread.
	auto onMain = [weak = std::weak_ptr(session)](auto call) {
		OnMain([weak, call = std::move(call)] {
			if (auto alive = weak.lock()) call(*alive);
		});
	};
	auto closed = [onMain, unanswered = session->unanswered](Sockets::Link) {
		onMain([](Session &session) { session.Lose(); });
		unanswered->End();
	};
	if (Network::IsCut()) return closed(OnlyLink);

	// The handlers are needed to build the Sockets they send through, so they share a place for
	// the pointer, which is filled before Connect can cause any call.
	auto sockets = std::make_shared<Sockets *>();
	auto received = [onMain, sockets, unanswered = session->unanswered](Sockets::Link link, SocketFrame frame) {
		// A heartbeat with the id of a request says that its answer will take long; one with that of a push, that it
		// has arrived.
		bool isReply = frame.kind == Kind::Hello || (frame.kind != Kind::Push && frame.id != HelloID);
		bool isAwaited = frame.kind == Kind::Push && frame.id != 0;
		uint32_t id = frame.id;
		onMain([frame = std::move(frame)](Session &session) { session.Take(frame); });
		if (isReply) unanswered->Remove(id);
		if (isAwaited) (*sockets)->Send(link, {Kind::Heartbeat, id});
	};
	auto opened = [sockets](Sockets::Link link) { (*sockets)->Send(link, {Kind::Hello}); };
	session->sockets = std::make_unique<Sockets>(Sockets::Handlers{opened, received, closed});
	*sockets = session->sockets.get();
	// The handshake counts as a request too, until the server's Hello removes it.
	session->unanswered->Add(HelloID);
	session->sockets->Connect(host, port);
}

void SocketClient::Disconnect() { session.reset(); }

bool SocketClient::IsConnected() const { return session && session->isConnected; }

void SocketClient::Request(std::string route, Json body, Handler answered) {
	if (!IsConnected()) return;
	uint32_t id = ++session->lastID;
	// Noted before sending, because the reply may arrive on another thread at once; its Remove
	// would otherwise come first and the id would stay. The handler can follow later, as Take runs
	// on this thread.
	session->unanswered->Add(id);
	if (session->sockets->Send(OnlyLink, {Kind::Request, id, std::move(route), std::move(body)}))
		session->requests[id] = std::move(answered);
	else
		session->unanswered->Remove(id);
}

void SocketClient::On(std::string route, Handler pushed) {
	if (session) session->routes[std::move(route)] = std::move(pushed);
}
