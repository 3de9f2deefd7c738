/*
 * Accepts connections on a loopback port that the system chooses. Each accept starts the next, and
 * a failed one does so after a pause of 50 milliseconds. The pending callback holds the listener,
 * so nobody else has to keep it.
 */
#include "engine/net/Listening.h"

#include <asio/post.hpp>
#include <asio/steady_timer.hpp>

using asio::ip::tcp;

namespace {

struct Listener : std::enable_shared_from_this<Listener> {
	tcp::acceptor acceptor;
	asio::steady_timer pause;
	std::function<void(tcp::socket)> take;

	// Port 0 asks the system for a free one; Listen reads back which it was.
	Listener(asio::io_context &io, std::function<void(tcp::socket)> take)
	    : acceptor(io, tcp::endpoint(asio::ip::address_v4::loopback(), 0), false), pause(io), take(std::move(take)) {}

	void Accept() {
		acceptor.async_accept([self = shared_from_this()](asio::error_code error, tcp::socket socket) {
			if (error) return self->Rest();
			self->take(std::move(socket));
			self->Accept();
		});
	}

	void Rest() {
		pause.expires_after(std::chrono::milliseconds(50));
		pause.async_wait([self = shared_from_this()](asio::error_code) { self->Accept(); });
	}
};

} // namespace

int Listen(asio::io_context &io, std::function<void(tcp::socket)> take) {
	try {
		auto listener = std::make_shared<Listener>(io, std::move(take));
		int port = listener->acceptor.local_endpoint().port();
		// Accepting begins on the context's own thread, and only now, since shared_from_this needs
		// an owner that the constructor does not have yet.
		asio::post(io, [listener] { listener->Accept(); });
		return port;
	} catch (const asio::system_error &) {
		return 0;
	}
}
