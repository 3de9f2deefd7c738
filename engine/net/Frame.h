#pragma once

#include "engine/base/Json.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

/// One message on a socket: its length (4 bytes, big-endian), kind, flags, id (4 bytes), route (a length byte, then its
/// text) and a JSON body.
struct SocketFrame {
	enum class Kind : uint8_t { Hello = 1, Heartbeat, Request, Answer, Push };
	static constexpr size_t Largest = 4 << 20; ///< bytes, also when unpacked

	Kind kind = Kind::Heartbeat;
	uint32_t id = 0; ///< an answer has that of its request
	std::string route;
	Json body;

	/// Large bodies are packed. Nothing when route or body are too long.
	std::optional<std::string> Write() const;
};

/// Cuts the bytes that arrive on a socket into frames.
class FrameReader {
public:
	size_t largest = SocketFrame::Largest; ///< bytes of a frame, also when unpacked

	void Add(std::string_view bytes) { waiting += bytes; }
	/// Nothing while no whole frame is there, and for ever after a faulty one.
	std::optional<SocketFrame> Next();
	bool IsFaulty() const { return isFaulty; }

private:
	std::string waiting;
	bool isFaulty = false;
};
