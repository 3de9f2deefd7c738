#pragma once

#include <asio/ip/tcp.hpp>
#include <httplib.h>

#include <poll.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <string_view>

namespace Service {

/// One connection of the web server, as the library reads its request and writes the answer.
class Visitor : public httplib::Stream {
public:
	static constexpr int Patience = 10000; ///< milliseconds without a byte

	explicit Visitor(asio::ip::tcp::socket accepted) : connection(std::move(accepted)) {
		asio::error_code ignored;
		connection.set_option(asio::ip::tcp::no_delay(true), ignored);
	}

	/// Since when it has been the other side's turn; 0 while it is ours.
	int64_t WaitingSince() const { return waitingSince; }
	/// From any thread: ends whatever it waits for.
	void TurnOut() { shutdown(connection.native_handle(), SHUT_RDWR); }

	ssize_t read(char *to, size_t size) override {
		if (unread.empty() && !Receive()) return -1;
		size = std::min(size, unread.size());
		std::copy_n(unread.data(), size, to);
		unread.remove_prefix(size);
		// Single bytes are asked for in the head, and before each chunk.
		if (size == 1 && ++headSize > LargestHead) return -1;
		return ssize_t(size);
	}
	ssize_t write(const char *bytes, size_t size) override {
		return Await(POLLOUT) ? send(connection.native_handle(), bytes, size, MSG_NOSIGNAL | MSG_DONTWAIT) : -1;
	}
	bool is_readable() const override { return true; }
	bool is_writable() const override { return true; }
	void get_remote_ip_and_port(std::string &, int &) const override {}
	void get_local_ip_and_port(std::string &, int &) const override {}
	socket_t socket() const override { return INVALID_SOCKET; }

private:
	static constexpr size_t LargestHead = 16 << 10;

	bool Await(short event) {
		pollfd either{connection.native_handle(), event, 0};
		waitingSince = std::chrono::steady_clock::now().time_since_epoch().count();
		bool isReady = poll(&either, 1, Patience) == 1;
		waitingSince = 0;
		return isReady;
	}
	bool Receive() {
		ssize_t count = Await(POLLIN) ? recv(connection.native_handle(), arrived, sizeof arrived, MSG_DONTWAIT) : 0;
		unread = {arrived, size_t(std::max<ssize_t>(count, 0))};
		return !unread.empty();
	}

	asio::ip::tcp::socket connection;
	std::atomic<int64_t> waitingSince = 0;
	char arrived[16 << 10];
	std::string_view unread;
	size_t headSize = 0;
};

} // namespace Service
