/*
 * Damaged input only has to be survived by the frame reader and by Unwrap, which also gets a body
 * that Wrap made properly. The signed answers are checked: none may be accepted, as the input
 * holds no valid signature.
 */
#include "engine/crypto/Ciphers.h"
#include "engine/crypto/Compress.h"
#include "engine/net/Frame.h"
#include "engine/net/Wrapping.h"
#include "game/net/requests/Payload.h"

#include <cstdlib>

/// Feeds whatever bytes to the readers of frames, wrapped bodies and signed answers. The first byte chooses.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t *data, size_t size) {
	using NetServices::Payload;
	if (size == 0) return 0;
	std::string_view text(reinterpret_cast<const char *>(data) + 1, size - 1);
	if (*data % 3 == 0) {
		FrameReader reader;
		reader.Add(text);
		while (auto frame = reader.Next()) Wrapping::Unwrap(frame->body);
	} else if (*data % 3 == 1) {
		Wrapping::Unwrap(Json::Object().Set("__data__", text));
		Wrapping::Unwrap(Wrapping::Wrap(Json::Parse(text).value_or(Json()), "12345678"));
	} else {
		RequstToken token(1234567);
		// Input that is not JSON is packed as gzip in Base64, so that the reader gets past those
		// layers.
		Json answer = Json::Parse(text).value_or(Json::Object().Set("data", Ciphers::ToBase64(Compress::Gzip(text))));
		if (Payload::IsSignedMember(answer, "data", token) || Payload::Unpack(answer, token) ||
		    Payload::IsSignedWhole(answer, token))
			std::abort();
	}
	return 0;
}
