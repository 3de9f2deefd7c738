#include "engine/base/Json.h"
#include "engine/crypto/Ciphers.h"
#include "engine/crypto/Compress.h"
#include "game/app/ConfigFile.h"

#include <cstdlib>
#include <exception>

/// Feeds whatever bytes to the readers of JSON, Base64, hex, keys, gzip and configuration files. The first byte
/// chooses.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t *data, size_t size) {
	if (size == 0) return 0;
	std::string_view text(reinterpret_cast<const char *>(data) + 1, size - 1);
	switch (*data % 4) {
	case 0:
		if (auto value = Json::Parse(text)) {
			auto again = Json::Parse(value->Write());
			// Damaged characters are replaced, which can make two names one.
			bool damaged = value->Write().find("\uFFFD") != std::string::npos;
			if (!again || !Json::Parse(value->WritePretty()) || (!damaged && *again != *value)) std::abort();
		}
		break;
	case 1:
		if (auto bytes = Ciphers::FromBase64(text))
			if (Ciphers::FromBase64(Ciphers::ToBase64(*bytes)) != bytes) std::abort();
		Ciphers::FromHex(text);
		Ciphers::RsaEncrypt("text", text);
		break;
	case 2:
		Compress::Gunzip(text, 1 << 20);
		break;
	case 3:
		try {
			ConfigFile().parse(text);
		} catch (const std::exception &) {
		}
		break;
	}
	return 0;
}
