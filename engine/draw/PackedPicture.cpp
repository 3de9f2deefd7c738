/*
 * Stores a bitmap as a short head and one block of LZ4, and reads it back. SizeOf checks the head
 * for both ways: Pack refuses what could not be read again, and Unpack learns the size before it
 * takes memory.
 */
#include "engine/draw/PackedPicture.h"

#include "engine/draw/LargePages.h"

#include <cstring>
#include <lz4.h>
#include <lz4hc.h>

namespace {

/// Behind it follow all pixels, top row first, as one block of LZ4.
struct Head {
	char kind[4] = {'P', 'I', 'C', '1'};
	int32_t width = 0, height = 0;
};
// The head is copied byte for byte, so it may have no padding: 4 + 4 + 4 = 12.
static_assert(sizeof(Head) == PackedPicture::HeadLength);

/// Larger pictures are refused: 8192 × 8192.
constexpr int64_t MostPixels = int64_t(1) << 26;

// MostPixels keeps this within an int: 2^26 pixels of 4 bytes are 2^28.
int BytesOf(const Bitmap &picture) { return int(picture.pixels.size() * sizeof(Pixel)); }

} // namespace

std::string PackedPicture::Pack(Bitmap picture) {
	Head head;
	head.width = picture.width, head.height = picture.height;
	std::string bytes(reinterpret_cast<const char *>(&head), sizeof head);
	if (!SizeOf(bytes)) return {};
	picture.SpreadColors();
	// Room for the worst case, cut to the packed length afterwards.
	bytes.resize(sizeof head + size_t(LZ4_compressBound(BytesOf(picture))));
	int packed =
	    LZ4_compress_HC(reinterpret_cast<const char *>(picture.pixels.data()), bytes.data() + sizeof head,
	                    BytesOf(picture), int(bytes.size() - sizeof head), LZ4HC_CLEVEL_DEFAULT);
	bytes.resize(sizeof head + size_t(packed));
	return bytes;
}

std::optional<std::pair<int, int>> PackedPicture::SizeOf(std::string_view bytes) {
	Head head, good;
	if (bytes.size() < sizeof head) return {};
	std::memcpy(&head, bytes.data(), sizeof head);
	if (std::memcmp(head.kind, good.kind, sizeof good.kind) != 0) return {};
	// Multiplied in 64 bits, since two large sides would overflow 32.
	if (head.width < 1 || head.height < 1 || int64_t(head.width) * head.height > MostPixels) return {};
	return std::pair(head.width, head.height);
}

std::optional<Bitmap> PackedPicture::Unpack(std::string_view bytes) {
	auto size = SizeOf(bytes);
	if (!size) return {};
	Bitmap picture = LargePages::Picture(size->first, size->second);
	int unpacked = LZ4_decompress_safe(bytes.data() + sizeof(Head), reinterpret_cast<char *>(picture.pixels.data()),
	                                   int(bytes.size() - sizeof(Head)), BytesOf(picture));
	// Damaged bytes give a negative number and shortened ones too few.
	if (unpacked != BytesOf(picture)) return {};
	return picture;
}
