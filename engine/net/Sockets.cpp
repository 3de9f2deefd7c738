/*
 * Runs asio connections on one io_context and one thread. Calls from other threads, such as Send
 * and Trust, post their work there, so the connection map needs no lock. A connection enters the
 * map through Add, by way of Accept or Connect, and once open it goes round two loops: Read and
 * Take hand frames to the handlers, Beat and OnTimer send heartbeats and look for silence. Close
 * takes it out of the map; its pending operations hold it until their callbacks have run.
 */
#include "engine/net/Sockets.h"

#include "engine/base/Report.h"
#include "engine/net/Listening.h"

#include <asio/connect.hpp>
#include <asio/executor_work_guard.hpp>
#include <asio/post.hpp>
#include <asio/steady_timer.hpp>
#include <asio/write.hpp>

#include <algorithm>
#include <deque>
#include <map>
#include <thread>

using asio::ip::tcp;
using Steady = std::chrono::steady_clock;

static Steady::duration Lasting(double seconds) {
	return std::chrono::duration_cast<Steady::duration>(std::chrono::duration<double>(seconds));
}

/// All but `io` and `thread` belong to the thread.
struct Sockets::State {
	Handlers handlers;
	Pace pace;
	asio::io_context io;
	std::map<Link, std::shared_ptr<Connection>> connections;
	Link last = 0;
	std::thread thread;

	std::shared_ptr<Connection> Add(tcp::socket socket);
	void Accept(tcp::socket socket);
};

/// One connection, kept by whatever it waits for.
class Sockets::Connection : public std::enable_shared_from_this<Connection> {
public:
	Connection(State &all, Link link, tcp::socket socket)
	    : all(all), link(link), socket(std::move(socket)), resolver(all.io), timer(all.io) {}

	void Connect(const std::string &host, int port) {
		resolver.async_resolve(host, std::to_string(port), [self = shared_from_this()](auto error, auto addresses) {
			if (error) return self->Close();
			asio::async_connect(self->socket, addresses,
			                    [self](auto error, auto) { error ? self->Close() : self->Open(); });
		});
	}

	void Open() {
		asio::error_code ignored;
		socket.set_option(tcp::no_delay(true), ignored);
		// Beat reckons its deadline from this; unset, it would be the clock's epoch, and the peer
		// could count as silent at once.
		lastHeard = Steady::now();
		Read();
		Beat();
		if (all.handlers.opened) Guarded("a socket", [&] { all.handlers.opened(link); });
	}

	void BeStranger() {
		constexpr size_t LargestFrame = 64 << 10;
		isStranger = true;
		reader.largest = LargestFrame;
	}
	void BeTrusted() {
		isStranger = false;
		reader.largest = SocketFrame::Largest;
	}
	bool IsStranger() const { return isStranger; }
	Steady::time_point LastHeard() const { return lastHeard; }

	/// Whoever never reads is hung up on.
	void Send(std::string bytes) {
		constexpr size_t MostWaiting = 100 << 10; ///< bytes, beside what is being sent
		size_t waiting = 0;
		for (size_t i = 1; i < unsent.size(); i++) waiting += unsent[i].size();
		// The new frame is not counted: with 90 KB waiting another is taken, with 101 KB the
		// connection closes.
		if (waiting > MostWaiting) return Close();
		unsent.push_back(std::move(bytes));
		// One frame means that no write is under way. Otherwise the callback in Write goes on with
		// the queue, for two writes at once would mix their bytes.
		if (unsent.size() == 1) Write();
	}

	void Close() {
		// Read, write and timer can all fail for one connection; whichever comes first erases it,
		// and the rest return here, so `closed` is told once.
		if (!all.connections.erase(link)) return;
		asio::error_code ignored;
		socket.close(ignored);
		timer.cancel();
		if (all.handlers.closed) Guarded("a socket", [&] { all.handlers.closed(link); });
	}

private:
	void Read() {
		socket.async_read_some(asio::buffer(arrived), [self = shared_from_this()](auto error, size_t count) {
			error ? self->Close() : self->Take({self->arrived, count});
		});
	}

	void Take(std::string_view bytes) {
		lastHeard = Steady::now();
		reader.Add(bytes);
		while (auto frame = reader.Next()) Guarded("a socket", [&] { all.handlers.received(link, std::move(*frame)); });
		reader.IsFaulty() ? Close() : Read();
	}

	void Write() {
		// The buffer is not copied: the front string stays in the deque until the callback, and
		// push_back leaves it in place.
		asio::async_write(socket, asio::buffer(unsent.front()), [self = shared_from_this()](auto error, size_t) {
			if (error) return self->Close();
			self->unsent.pop_front();
			if (!self->unsent.empty()) self->Write();
		});
	}

	void Beat() {
		// With 10 and 30 seconds and a peer last heard at 3, this wakes at 10, 20 and 30 for
		// heartbeats and at 33 to close.
		timer.expires_at(std::min(nextBeat, lastHeard + Lasting(all.pace.silence)));
		timer.async_wait([self = shared_from_this()](auto error) {
			// A timer that had already run out when Close cancelled it reports no error, so the
			// socket is asked too.
			if (!error && self->socket.is_open()) self->OnTimer();
		});
	}

	void OnTimer() {
		auto now = Steady::now();
		if (now - lastHeard >= Lasting(all.pace.silence)) return Close();
		if (now >= nextBeat) {
			Send(*SocketFrame().Write());
			nextBeat = now + Lasting(all.pace.heartbeat);
		}
		Beat();
	}

	State &all;
	const Link link;
	tcp::socket socket;
	tcp::resolver resolver;
	asio::steady_timer timer;
	Steady::time_point lastHeard, nextBeat = Steady::now() + Lasting(all.pace.heartbeat);
	char arrived[16 << 10];
	FrameReader reader;
	bool isStranger = false;
	std::deque<std::string> unsent;
};

std::shared_ptr<Sockets::Connection> Sockets::State::Add(tcp::socket socket) {
	Link link = ++last;
	return connections[link] = std::make_shared<Connection>(*this, link, std::move(socket));
}

void Sockets::State::Accept(tcp::socket socket) {
	constexpr size_t MostStrangers = 48;
	std::vector<std::shared_ptr<Connection>> strangers;
	for (const auto &[link, connection] : connections)
		if (connection->IsStranger()) strangers.push_back(connection);
	if (strangers.size() >= MostStrangers) (*std::ranges::min_element(strangers, {}, &Connection::LastHeard))->Close();
	auto connection = Add(std::move(socket));
	connection->BeStranger();
	connection->Open();
}

Sockets::Sockets(Handlers handlers, Pace pace) : state(std::make_unique<State>()) {
	state->handlers = std::move(handlers);
	state->pace = pace;
	state->thread = std::thread([&io = state->io] {
		// Without it run() would return as soon as there is nothing to do, even before the first
		// Listen or Connect.
		auto untilStopped = asio::make_work_guard(io);
		io.run();
	});
}

Sockets::~Sockets() {
	state->io.stop();
	state->thread.join();
}

int Sockets::Listen() {
	return ::Listen(state->io, [all = state.get()](tcp::socket socket) { all->Accept(std::move(socket)); });
}

void Sockets::Trust(Link link) {
	asio::post(state->io, [all = state.get(), link] {
		if (auto found = all->connections.find(link); found != all->connections.end()) found->second->BeTrusted();
	});
}

void Sockets::Connect(const std::string &host, int port) {
	asio::post(state->io, [all = state.get(), host, port] { all->Add(tcp::socket(all->io))->Connect(host, port); });
}

bool Sockets::Send(Link link, const SocketFrame &frame) {
	// Written on the caller's thread to tell at once of a frame too large; true means queued, not
	// delivered.
	auto bytes = frame.Write();
	if (!bytes) return false;
	asio::post(state->io, [all = state.get(), link, bytes = std::move(*bytes)]() mutable {
		if (auto found = all->connections.find(link); found != all->connections.end())
			found->second->Send(std::move(bytes));
	});
	return true;
}
