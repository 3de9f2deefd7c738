/*
 * Answers HTTP requests on the loopback address with what the handler returns. The constructor
 * listens and starts one thread, in which Serve reads a client's request, sends the answer and
 * closes the connection before it accepts the next. The handler therefore runs in that thread, not
 * in the test's.
 */
#include "tests/HttpServer.h"

#include <arpa/inet.h>
#include <cstdlib>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

HttpServer::HttpServer(Handler handler) : handler(std::move(handler)) {
	listener = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
	sockaddr_in address{};
	address.sin_family = AF_INET;
	address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
	socklen_t size = sizeof address;
	// The port is still 0 here, so the system picks a free one, and getsockname tells which.
	if (bind(listener, reinterpret_cast<sockaddr *>(&address), size) != 0 || listen(listener, 16) != 0 ||
	    getsockname(listener, reinterpret_cast<sockaddr *>(&address), &size) != 0)
		std::abort();
	port = ntohs(address.sin_port);
	thread = std::thread([this] { Serve(); });
}

HttpServer::~HttpServer() {
	// Wakes the thread from accept, which then fails and ends the loop; otherwise join could wait
	// forever.
	shutdown(listener, SHUT_RDWR);
	thread.join();
	close(listener);
}

std::string HttpServer::Url() const { return "http://127.0.0.1:" + std::to_string(port); }

std::string HttpServer::Answer(const std::string &body, const std::string &status, const std::string &headers) {
	// Extra headers must end with their own "\r\n", as the blank line follows at once.
	return "HTTP/1.1 " + status + "\r\nContent-Length: " + std::to_string(body.size()) + "\r\nConnection: close\r\n" +
	       headers + "\r\n" + body;
}

void HttpServer::Serve() {
	for (int client; (client = accept(listener, nullptr, nullptr)) >= 0; close(client)) {
		std::string text;
		char piece[65536];
		size_t headEnd, length = 0;
		auto read = [&] {
			ssize_t count = recv(client, piece, sizeof piece, 0);
			if (count > 0) text.append(piece, size_t(count));
			return count > 0;
		};
		while ((headEnd = text.find("\r\n\r\n")) == std::string::npos && read()) {
		}
		if (headEnd == std::string::npos) continue;
		if (size_t at = text.find("Content-Length: "); at < headEnd) length = std::strtoul(&text[at + 16], nullptr, 10);
		while (text.size() < headEnd + 4 + length && read()) {
		}
		size_t method = text.find(' '), path = text.find(' ', method + 1), line = text.find("\r\n");
		// The headers keep their last line end: for "GET / HTTP/1.1\r\nHost: a\r\n\r\n" line is 14
		// and headEnd 23, so 9 characters from 16 on give "Host: a\r\n".
		std::string answer = handler({text.substr(0, method), text.substr(method + 1, path - method - 1),
		                              text.substr(line + 2, headEnd - line), text.substr(headEnd + 4)});
		for (size_t sent = 0; sent < answer.size();) {
			ssize_t count = send(client, answer.data() + sent, answer.size() - sent, MSG_NOSIGNAL);
			if (count <= 0) break;
			sent += size_t(count);
		}
	}
}
