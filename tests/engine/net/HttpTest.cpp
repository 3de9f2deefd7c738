/*
 * Runs Http calls against a small HttpServer in the same program, whose handler picks its raw
 * answer by the path of the request. A call hands back a Job at once, so two can be under way
 * together; Done blocks until the job ends and gives the HttpReply, whose error, status, body and
 * headers are then compared. Handlers share variables with the test by reference: a plain one is
 * read after Done, while an atomic lets the test hold a handler back or learn that a request has
 * arrived.
 */
#include "engine/net/Http.h"
#include "engine/base/Global.h"
#include "engine/base/Texts.h"
#include "engine/files/Files.h"
#include "tests/HttpServer.h"
#include "tests/TempFolder.h"

#include <gtest/gtest.h>

#include <atomic>
#include <chrono>

namespace {

HttpReply Done(const Job<HttpReply> &job) {
	job.Wait();
	return job.Result();
}

} // namespace

TEST(Http, PostsJsonAndGivesEachItsAnswer) {
	HttpServer::Request seen;
	HttpServer server([&](const HttpServer::Request &request) {
		seen = request;
		return request.path == "/no" ? HttpServer::Answer("{}", "503 Busy") : HttpServer::Answer(request.body);
	});
	// 3 << 20 letters are 3145728, and the two quotes around them keep the body a valid JSON text.
	std::string large = "\"" + std::string(3 << 20, 'x') + "\"";
	auto first = Http::Post(server.Url() + "/user/a", "{\"小\":1}"), second = Http::Post(server.Url() + "/b", large);
	EXPECT_EQ(Done(first).body, "{\"小\":1}");
	EXPECT_TRUE(Done(second).body == large);
	EXPECT_EQ(Done(second).error, "");
	// Either request may have come last; both are posts of JSON, so what is checked here holds for
	// both.
	EXPECT_EQ(seen.method, "POST");
	EXPECT_NE(seen.headers.find("Content-Type: application/json;charset=utf-8\r\n"), std::string::npos);
	// Splitting gives one piece more than the name occurs, so 2 means that the header was sent
	// once.
	EXPECT_EQ(Split(seen.headers, "Content-Type").size(), 2u);
	HttpReply busy = Done(Http::Post(server.Url() + "/no", ""));
	// A bad status makes an error, yet status and body are still handed over.
	EXPECT_EQ(busy.error, "HTTP 503");
	EXPECT_EQ(busy.status, 503);
	EXPECT_EQ(busy.body, "{}");
}

TEST(Http, AFileIsReplacedOnlyByAWholeAnswer) {
	TempFolder folder;
	std::string content(3 << 20, 'x');
	HttpServer server([&](const HttpServer::Request &request) {
		// The text "moved" must not land in the file: the call follows the redirect to /all, which
		// falls through to the full content.
		if (request.path == "/moved") return HttpServer::Answer("moved", "302 Found", "Location: /all\r\n");
		if (request.path == "/none") return HttpServer::Answer("no such file", "404 Not Found");
		if (request.path == "/empty") return HttpServer::Answer("");
		std::string answer = HttpServer::Answer(content);
		return request.path == "/cut" ? answer.substr(0, answer.size() / 2) : answer;
	});
	EXPECT_EQ(Done(Http::Get(server.Url() + "/moved", folder / "a")).error, "");
	EXPECT_TRUE(Files::Read(folder / "a") == content);
	Files::Write(folder / "a", "old");
	// A body that breaks off halfway and an error status both leave the old file as it was.
	for (const char *path : {"/cut", "/none"}) {
		EXPECT_NE(Done(Http::Get(server.Url() + path, folder / "a")).error, "");
		EXPECT_EQ(Files::Read(folder / "a"), "old");
	}
	// Failed transfers leave no partial file beside "a".
	EXPECT_EQ(Files::FilesIn(folder.path).size(), 1u);
	// An empty body with a good status is a whole answer too, so it replaces the file.
	EXPECT_EQ(Done(Http::Get(server.Url() + "/empty", folder / "a")).error, "");
	EXPECT_EQ(Files::Read(folder / "a"), "");
	// The folder "none" does not exist, so the answer cannot be stored, and that is an error as
	// well.
	EXPECT_NE(Done(Http::Get(server.Url() + "/all", folder / "none/a")).error, "");
	EXPECT_NE(Done(Http::Get("file:///etc/passwd", folder / "a")).error, "");
}

TEST(Http, HeadGivesHeadersWithinItsTime) {
	std::atomic<bool> end = false;
	HttpServer server([&](const HttpServer::Request &request) {
		// Holds the answer back until the end of the test, where the handler is let go before the
		// server is destroyed.
		if (request.path == "/silent") end.wait(false);
		return "HTTP/1.1 200 OK\r\ndate: Mon, 01 Jan 2024 00:00:00 GMT\r\nConnection: close\r\n\r\n";
	});
	// The server writes "date" and the test asks for "Date": the case of a header's name does not
	// matter.
	EXPECT_EQ(Done(Http::Head(server.Url())).Header("Date"), "Mon, 01 Jan 2024 00:00:00 GMT");
	HttpReply none = Done(Http::Head(server.Url() + "/silent", 0.05));
	EXPECT_NE(none.error, "");
	EXPECT_EQ(none.status, 0);
	EXPECT_EQ(none.Header("Date"), "");
	end = true;
	end.notify_all();
}

TEST(Http, TransfersEndWithTheGame) {
	std::atomic<bool> asked = false, end = false;
	HttpServer server([&](const HttpServer::Request &) {
		asked = true;
		asked.notify_all();
		end.wait(false);
		return HttpServer::Answer("late");
	});
	auto job = Http::Post(server.Url(), "{}");
	// Waits until the server has the request, so that ResetGlobals meets a transfer that is really
	// under way.
	asked.wait(false);
	ResetGlobals();
	end = true;
	end.notify_all();
	// The transfer was dropped with the globals, so its job stays unfinished although the server
	// may answer by now.
	EXPECT_FALSE(job.Done());
	// A later call works again after the reset; the handler no longer waits, since end stays true.
	EXPECT_EQ(Done(Http::Post(server.Url(), "{}")).body, "late");
}

TEST(Http, NoServerIsAnError) {
	std::string url;
	{
		// An empty answer has no status line. When the block ends the server is gone, so the
		// second call finds nobody at the same address.
		HttpServer closed([](auto &) { return ""; });
		url = closed.Url();
		EXPECT_NE(Done(Http::Post(url, "")).error, "");
	}
	HttpReply reply = Done(Http::Post(url, ""));
	EXPECT_NE(reply.error, "");
	EXPECT_EQ(reply.status, 0);
}
