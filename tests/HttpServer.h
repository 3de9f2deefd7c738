#pragma once

#include <functional>
#include <string>
#include <thread>

/// A web server on this machine for one test. It answers one request after the other.
class HttpServer {
public:
	struct Request {
		std::string method, path, headers, body;
	};
	/// Gives the whole answer; see Answer. An empty one closes the connection without a word.
	using Handler = std::function<std::string(const Request &)>;

	explicit HttpServer(Handler handler);
	~HttpServer();

	/// "http://127.0.0.1:PORT", without a '/' at the end.
	std::string Url() const;
	static std::string Answer(const std::string &body, const std::string &status = "200 OK",
	                          const std::string &headers = "");

private:
	void Serve();
	int listener = -1, port = 0;
	Handler handler;
	std::thread thread;
};
