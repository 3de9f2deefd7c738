/*
 * Turns messages into length-prefixed bytes and back. Write builds one frame, packing a large
 * body. On the other side FrameReader gathers bytes in any portions, and Next cuts off one frame
 * per call, so a caller repeats it until nothing comes.
 */
#include "engine/net/Frame.h"

#include "engine/crypto/Compress.h"

namespace {

constexpr size_t LengthBytes = 4, HeadBytes = 7; ///< the head: kind, flags, id and the route's length
constexpr size_t LongestRoute = 255, PackedFrom = 1024;
constexpr uint8_t IsPacked = 1;

std::string BigEndian(uint32_t number) {
	return {char(number >> 24), char(number >> 16), char(number >> 8), char(number)};
}

uint32_t ReadBigEndian(std::string_view bytes) {
	uint32_t number = 0;
	for (uint8_t byte : bytes.substr(0, 4)) number = number << 8 | byte;
	return number;
}

/// All that follows the length.
std::optional<SocketFrame> Read(std::string_view bytes, size_t largest) {
	// Next has made sure of at least HeadBytes bytes, so the head can be read unchecked; the
	// route's length is the sender's word and is checked here.
	auto kind = SocketFrame::Kind(bytes[0]);
	size_t routeBytes = uint8_t(bytes[HeadBytes - 1]);
	if (kind < SocketFrame::Kind::Hello || kind > SocketFrame::Kind::Push || HeadBytes + routeBytes > bytes.size())
		return {};
	std::optional<std::string> text(bytes.substr(HeadBytes + routeBytes));
	// The limit holds for the unpacked size, so a small frame cannot swell beyond it.
	if (bytes[1] & IsPacked) text = Compress::Gunzip(*text, largest);
	if (!text) return {};
	auto body = text->empty() ? Json() : Json::Parse(*text);
	if (!body) return {};
	return SocketFrame{kind, ReadBigEndian(bytes.substr(2)), std::string(bytes.substr(HeadBytes, routeBytes)),
	                   std::move(*body)};
}

} // namespace

std::optional<std::string> SocketFrame::Write() const {
	std::string text = body.IsNull() ? "" : body.Write();
	// The text counts with its size before packing, as the reader limits that too.
	if (route.size() > LongestRoute || HeadBytes + route.size() + text.size() > Largest) return {};
	bool isPacked = text.size() >= PackedFrom;
	std::string rest = std::string{char(kind), char(isPacked ? IsPacked : 0)} + BigEndian(id) + char(route.size()) +
	                   route + (isPacked ? Compress::Gzip(text) : text);
	// The length leaves out its own 4 bytes: route "a" without a body gives 7 + 1 = 8, so 12 bytes
	// in all.
	return BigEndian(uint32_t(rest.size())) + rest;
}

std::optional<SocketFrame> FrameReader::Next() {
	if (isFaulty || waiting.size() < LengthBytes) return {};
	size_t length = ReadBigEndian(waiting);
	// Judged before the rest has arrived, so that nobody waits for a frame that would be refused
	// anyway.
	isFaulty = length < HeadBytes || length > largest;
	if (isFaulty || waiting.size() < LengthBytes + length) return {};
	auto frame = Read(std::string_view(waiting).substr(LengthBytes, length), largest);
	waiting.erase(0, LengthBytes + length);
	isFaulty = !frame;
	return frame;
}
