#include "service/core/HttpPort.h"

#include "engine/net/Traffic.h"
#include "service/core/Router.h"

#include <httplib.h>

#include <future>

namespace Service {

namespace {

constexpr size_t LargestRequest = 64 << 20;
constexpr int NotFound = 404;
constexpr const char *ContentType = "application/json;charset=utf-8";

/// A thread for each request, so that none waits behind an answer that is held back.
class ThreadEach : public httplib::TaskQueue {
public:
	void enqueue(std::function<void()> work) override {
		threads.remove_if(
		    [](auto &thread) { return thread.wait_for(std::chrono::seconds(0)) == std::future_status::ready; });
		threads.push_back(std::async(std::launch::async, std::move(work)));
	}
	void shutdown() override { threads.clear(); }

private:
	std::list<std::future<void>> threads;
};

} // namespace

struct HttpPort::Server {
	State &state;
	Spoiler &spoiler;
	httplib::Server http;
	int port = 0;
	std::future<bool> listening;

	void Post(const httplib::Request &request, httplib::Response &response) {
		Spoil spoil = spoiler.Take(request.path);
		Send(Router::Post(state, request.path, request.body, spoil), spoil, response);
	}

	/// Downloads are spoilt by the first part of their path: "/files/".
	void Get(const httplib::Request &request, httplib::Response &response) {
		Spoil spoil = spoiler.Take(request.path.substr(0, request.path.find('/', 1) + 1));
		auto content = Router::Get(state, request.path);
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

HttpPort::HttpPort(State &state, Spoiler &spoiler) : server(std::make_unique<Server>(state, spoiler)) {
	httplib::Server &http = server->http;
	http.new_task_queue = [] { return std::make_unique<ThreadEach>().release(); };
	// The library would share its port with other games, and an idle connection would hold up the end.
	http.set_socket_options([](socket_t) {});
	http.set_keep_alive_max_count(1).set_tcp_nodelay(true).set_payload_max_length(LargestRequest);
	http.Post("/.{1,200}", [this](const httplib::Request &request, httplib::Response &response) {
		server->Post(request, response);
	});
	http.Get("/.{1,200}",
	         [this](const httplib::Request &request, httplib::Response &response) { server->Get(request, response); });
	server->port = http.bind_to_any_port("127.0.0.1");
	if (server->port <= 0) throw std::runtime_error("there is no free port");
	server->listening = std::async(std::launch::async, [&http] { return http.listen_after_bind(); });
}

HttpPort::~HttpPort() {
	// It can be stopped only once it has begun, and only once.
	auto hasEnded = [&] {
		return server->listening.wait_for(std::chrono::microseconds(100)) == std::future_status::ready;
	};
	while (!server->http.is_running() && !hasEnded()) {
	}
	server->http.stop();
	server->listening.wait();
}

int HttpPort::Port() const { return server->port; }

} // namespace Service
