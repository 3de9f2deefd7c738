#include "service/core/HttpPort.h"

#include "engine/base/Jobs.h"
#include "engine/base/Texts.h"
#include "engine/net/Listening.h"
#include "engine/net/Traffic.h"
#include "service/core/Router.h"
#include "service/core/Visitor.h"

#include <asio/post.hpp>

#include <atomic>
#include <chrono>
#include <future>
#include <list>
#include <mutex>
#include <thread>

namespace Service {

using namespace std::chrono;

namespace {

constexpr int MostVisitors = 48;
constexpr size_t LargestBody = 64 << 10, LargestUpload = 8 << 20;
constexpr auto LongestUpload = 5s;
constexpr int Forbidden = 403, NotFound = 404;
constexpr const char *ContentType = "application/json;charset=utf-8";

} // namespace

/// The library reads requests and writes answers. Who gets in, and with how much, is decided here.
struct HttpPort::Server : httplib::Server {
	struct Visit {
		std::unique_ptr<Visitor> visitor;
		std::future<void> served; ///< a thread for each, so that none waits behind an answer that is held back
		bool isTurnedOut = false;
	};

	using Turn = std::unique_lock<std::timed_mutex>;

	State &state;
	Spoiler &spoiler;
	asio::io_context io;
	const int port;
	const std::string address;
	std::timed_mutex uploading;   ///< a large body takes many times its size until it is answered: one at a time
	std::atomic<int> waiting = 0; ///< for that
	std::list<Visit> visits;      ///< they belong to this thread
	std::thread thread;

	Server(State &state, Spoiler &spoiler)
	    : state(state), spoiler(spoiler), port(Listen(io, [this](auto socket) { Take(std::move(socket)); })),
	      address(Format("127.0.0.1:{0}", port)) {
		if (port == 0) throw std::runtime_error("there is no free port");
		set_payload_max_length(LargestUpload);
		set_pre_routing_handler([this](const httplib::Request &request, httplib::Response &response) {
			if (IsFromTheGame(request)) return HandlerResponse::Unhandled;
			response.status = Forbidden;
			return HandlerResponse::Handled;
		});
		Post("/.{1,200}",
		     [this](const httplib::Request &request, httplib::Response &response, const httplib::ContentReader &read) {
			     Turn turn(uploading, std::defer_lock);
			     if (auto body = Read(request.path, read, turn)) Answer(request.path, *body, turn, response);
		     });
		Get("/.{1,200}",
		    [this](const httplib::Request &request, httplib::Response &response) { Fetch(request.path, response); });
		thread = std::thread([this] { io.run(); });
	}

	~Server() override {
		io.stop();
		thread.join();
		for (Visit &visit : visits) visit.visitor->TurnOut();
	}

	void Take(asio::ip::tcp::socket socket) {
		if (std::ranges::count(visits, false, &Visit::isTurnedOut) >= MostVisitors) MakeRoom();
		if (visits.size() >= 2 * MostVisitors) return;
		Visit &visit = visits.emplace_back(std::make_unique<Visitor>(std::move(socket)));
		bool isServed = Guarded("the web server", [&] {
			visit.served = std::async(std::launch::async, [this, &visit] {
				bool isClosed = false;
				Guarded("the web server", [&] { process_request(*visit.visitor, true, isClosed, {}); });
				asio::post(io, [this, &visit] { visits.remove_if([&](Visit &other) { return &other == &visit; }); });
			});
		});
		if (!isServed) visits.pop_back();
	}

	/// Whoever has kept silent longest has to go.
	void MakeRoom() {
		Visit *idle = nullptr;
		int64_t longest = INT64_MAX;
		for (Visit &visit : visits)
			if (int64_t since = visit.visitor->WaitingSince(); since && since < longest && !visit.isTurnedOut)
				idle = &visit, longest = since;
		if (!idle) return;
		idle->isTurnedOut = true;
		idle->visitor->TurnOut();
	}

	/// A web page would send its origin, plain text, or the name by which it found this address.
	bool IsFromTheGame(const httplib::Request &request) const {
		bool isJson = request.get_header_value("Content-Type").starts_with("application/json");
		return !request.has_header("Origin") && request.get_header_value("Host") == address &&
		       (isJson || request.method == "GET");
	}

	/// Unpacked. Nothing when it is too large for whoever sends it, or takes too long.
	std::optional<std::string> Read(const std::string &path, const httplib::ContentReader &read, Turn &turn) {
		std::string body;
		size_t most = LargestBody;
		steady_clock::time_point end;
		bool isRead = read([&](const char *bytes, size_t count) {
			if (body.size() + count > most && most == LargestBody) {
				most = std::max(most, Router::MostFrom(state, path, body));
				if (most > LargestBody && !Await(turn)) return false;
				end = steady_clock::now() + LongestUpload;
			}
			if (body.size() + count > most || (turn && steady_clock::now() > end)) return false;
			body.append(bytes, count);
			return true;
		});
		return isRead ? std::optional(std::move(body)) : std::nullopt;
	}

	/// A few wait, each longer than the one before may take.
	bool Await(Turn &turn) {
		constexpr int Most = 4;
		if (turn.try_lock()) return true;
		bool isHis = ++waiting <= Most && turn.try_lock_for(LongestUpload + milliseconds(Visitor::Patience));
		waiting--;
		return isHis;
	}

	void Answer(const std::string &path, const std::string &body, Turn &turn, httplib::Response &response) {
		Spoil spoil = spoiler.Take(path);
		auto answer = Router::Post(state, path, body, spoil);
		if (turn) turn.unlock();
		Send(answer, spoil, response);
	}

	/// Downloads are spoilt by the first part of their path: "/files/".
	void Fetch(const std::string &path, httplib::Response &response) {
		Spoil spoil = spoiler.Take(path.substr(0, path.find('/', 1) + 1));
		auto content = Router::Get(state, path);
		if (spoil.kind == Spoil::OtherCode) content.reset();
		if (content && spoil.kind == Spoil::Garbage) content->resize(content->size() / 8 * 4);
		if (content && spoil.kind == Spoil::Empty) content->clear();
		Send(content, spoil, response);
	}

	void Send(const std::optional<std::string> &content, const Spoil &spoil, httplib::Response &response) {
		if (spoil.kind == Spoil::Late || spoil.kind == Spoil::Lost) HoldBack(spoil.delay);
		if (!content)
			response.status = NotFound;
		else if (spoil.kind == Spoil::Lost)
			response.set_content_provider(1, ContentType, [](size_t, size_t, auto &) { return false; });
		else
			response.set_content(*content, ContentType);
	}

	void HoldBack(int64_t delay) {
		Job<void> held;
		spoiler.After(delay, [held] {
			Traffic::HoldBack(-1);
			held.Finish();
		});
		Traffic::HoldBack(1);
		held.Wait();
	}
};

HttpPort::HttpPort(State &state, Spoiler &spoiler) : server(std::make_unique<Server>(state, spoiler)) {}
HttpPort::~HttpPort() = default;

int HttpPort::Port() const { return server->port; }

} // namespace Service
