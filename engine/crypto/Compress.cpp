/*
 * Packs and unpacks whole strings through zlib's streams. Both directions run the same loop: Feed
 * refills the input once zlib has used it up, the result grows by InflatedAtOnce, zlib writes into
 * the new room, and what it left unused is cut off again.
 */
#include "engine/crypto/Compress.h"

#include <zlib.h>

#include <algorithm>

namespace {

/// Asks zlib for the gzip format rather than its own.
constexpr int GzipFormat = 16 + MAX_WBITS;
constexpr size_t InflatedAtOnce = 1 << 16;

/// Hands over the next part of the input; zlib counts in 32 bits.
void Feed(z_stream &stream, std::string_view &bytes) {
	if (stream.avail_in > 0) return;
	size_t size = std::min<size_t>(bytes.size(), 1 << 30);
	stream.next_in = reinterpret_cast<Bytef *>(const_cast<char *>(bytes.data()));
	stream.avail_in = uInt(size);
	bytes.remove_prefix(size);
}

} // namespace

std::string Compress::Gzip(std::string_view bytes) {
	z_stream stream{};
	deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, GzipFormat, 8, Z_DEFAULT_STRATEGY);
	std::string result;
	for (int state = Z_OK; state != Z_STREAM_END;) {
		Feed(stream, bytes);
		size_t filled = result.size();
		result.resize(filled + InflatedAtOnce);
		stream.next_out = reinterpret_cast<Bytef *>(result.data() + filled);
		stream.avail_out = InflatedAtOnce;
		// Feed leaves bytes empty with the last part, so Z_FINISH comes at once for empty input,
		// which still makes a complete gzip member.
		state = deflate(&stream, bytes.empty() ? Z_FINISH : Z_NO_FLUSH);
		result.resize(result.size() - stream.avail_out);
	}
	deflateEnd(&stream);
	return result;
}

std::optional<std::string> Compress::Gunzip(std::string_view bytes, size_t most) {
	z_stream stream{};
	inflateInit2(&stream, GzipFormat);
	std::string result;
	int state = Z_OK;
	// One turn adds at most 64 KiB, so the result passes the limit by no more than that before it
	// is refused. Input that was cut ends the loop with Z_BUF_ERROR.
	while (state == Z_OK && result.size() <= most) {
		Feed(stream, bytes);
		size_t filled = result.size();
		result.resize(filled + InflatedAtOnce);
		stream.next_out = reinterpret_cast<Bytef *>(result.data() + filled);
		stream.avail_out = InflatedAtOnce;
		state = inflate(&stream, Z_NO_FLUSH);
		result.resize(result.size() - stream.avail_out);
		// A file may hold several members in a row.
		if (state == Z_STREAM_END && (stream.avail_in > 0 || !bytes.empty())) state = inflateReset(&stream);
	}
	inflateEnd(&stream);
	if (state != Z_STREAM_END || result.size() > most) return {};
	return result;
}
