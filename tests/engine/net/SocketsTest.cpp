/*
 * Checks the layers of a connection from the bytes upwards: SocketFrame and FrameReader turn
 * messages into bytes and back, Wrapping hides a JSON body in a text member, and two Sockets talk
 * over the local machine. The socket callbacks count into atomics, which the test polls with Soon.
 */
#include "engine/net/Sockets.h"

#include "engine/crypto/Compress.h"
#include "engine/net/Wrapping.h"

#include <gtest/gtest.h>

#include <atomic>
#include <thread>

using namespace std::string_literals;
using Kind = SocketFrame::Kind;

namespace {

// Polls about once a millisecond, up to 5000 times, so a failure takes at least five seconds. The
// test is called once more at the end and must bear that.
bool Soon(const std::function<bool()> &test) {
	for (int i = 0; i < 5000 && !test(); i++) std::this_thread::sleep_for(std::chrono::milliseconds(1));
	return test();
}

TEST(Frames, AreReadWhereverTheBytesAreCut) {
	SocketFrame small{Kind::Request, 258, "r", Json::Object()}, large{Kind::Push, 0, "", std::string(100000, 'a')};
	// The length 10 counts what follows it: kind 3, a zero byte, 258 as 0 0 1 2, the name's length
	// 1, "r" and "{}".
	EXPECT_EQ(small.Write(), "\0\0\0\x0a\x03\0\0\0\x01\x02\x01r{}"s);
	std::string bytes = *small.Write() + *large.Write();
	// 100000 equal letters take less than 1000 bytes, so a large body travels compressed.
	EXPECT_LT(bytes.size(), 1000u);
	FrameReader reader;
	std::vector<Json> bodies;
	for (char byte : bytes) {
		reader.Add({&byte, 1});
		while (auto frame = reader.Next()) bodies.push_back(frame->body);
	}
	EXPECT_EQ(bodies, (std::vector{small.body, large.body}));
}

TEST(Frames, FaultyOnesAreRefused) {
	std::string tooLarge = '"' + std::string(SocketFrame::Largest, 'a') + '"';
	EXPECT_FALSE((SocketFrame{Kind::Push, 0, "", tooLarge}.Write()));
	std::string bomb = "\x05\x01\0\0\0\0\0"s + Compress::Gzip(tooLarge);
	// In turn: a length of 4194305, refused before more arrives; a length too short for the head;
	// kind 9; a name of one letter that is not there; broken JSON; and a small packed body that
	// unpacks to more than Largest.
	for (const std::string &bytes :
	     {"\0\x40\0\x01"s, "\0\0\0\x02"s, "\0\0\0\x07\x09\0\0\0\0\0\0"s, "\0\0\0\x07\x03\0\0\0\0\0\x01"s,
	      "\0\0\0\x08\x03\0\0\0\0\0\0{"s, "\0\0"s + char(bomb.size() >> 8) + char(bomb.size()) + bomb}) {
		FrameReader reader;
		reader.Add(bytes);
		EXPECT_FALSE(reader.Next());
		EXPECT_TRUE(reader.IsFaulty());
	}
}

TEST(Wrapping, TheFillerStandsAtItsPlacesAndLaterMembersHold) {
	Json body = Json::Object().Set("reqID", 6).Set("x", "小");
	std::string text = Wrapping::Wrap(body, "!!!?####")["__data__"].AsText();
	EXPECT_EQ(text.substr(14, 3) + text[18] + text.substr(text.size() - 10, 4), "!!!?####");
	// The wrapped reqID is 6 and the outer one 5. Whichever stands later wins, so swapping the two
	// members gives 5 in the next line.
	EXPECT_EQ(Wrapping::Unwrap(Json::Object().Set("reqID", 5).Set("__data__", text)), body);
	EXPECT_EQ(Wrapping::Unwrap(Json::Object().Set("__data__", text).Set("reqID", 5)).value()["reqID"], 5);
	EXPECT_EQ(Wrapping::Unwrap(body), body);
	for (size_t length = 0; length < text.size(); length++)
		EXPECT_FALSE(Wrapping::Unwrap(Json::Object().Set("__data__", text.substr(0, length))));
}

TEST(Sockets, HeartbeatsKeepAConnectionAndSilenceEndsIt) {
	for (double heartbeat : {0.02, 100.0}) {
		std::atomic<int> closed = 0, heard = 0;
		Sockets server({.received = [&](auto, auto) { heard++; }, .closed = [&](auto) { closed++; }}, {100, 0.5});
		Sockets client({.received = [](auto, auto) {}}, {heartbeat, 100});
		client.Connect("127.0.0.1", server.Listen());
		// More than 40 beats 0.02 apart take over 0.8, longer than the silence of 0.5 that the
		// server bears. With 100 between beats it closes first.
		EXPECT_TRUE(Soon([&] { return closed || heard > 40; }));
		EXPECT_EQ(closed, heartbeat > 1);
	}
}

} // namespace
