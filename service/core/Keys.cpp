/*
 * Turns JSON into AES-CBC hex text and back, and signs text with RSA. A cipher that fails yields
 * empty text and no error, so the constructor tries both keys once and throws if either yields
 * nothing.
 */
#include "service/core/Keys.h"

#include "engine/crypto/Ciphers.h"
#include "engine/crypto/Compress.h"

#include <stdexcept>

namespace Service {

Keys::Keys(std::string key, std::string iv, std::string secret)
    : payloadKey(std::move(key)), payloadIV(std::move(iv)), privateKey(std::move(secret)) {
	if (Encipher(Json()).empty() || Sign("a").empty()) throw std::runtime_error("its keys cannot work");
}

std::string Keys::Encipher(const Json &value) const {
	return Ciphers::ToHex(Ciphers::AesCbcEncrypt(value.Write(), payloadKey, payloadIV).value_or(""));
}

std::string Keys::Pack(const Json &value) const { return Ciphers::ToBase64(Compress::Gzip(Encipher(value))); }

Json Keys::Decipher(std::string_view text) const {
	if (text.empty()) return {};
	std::optional<std::string> plain;
	// Hex goes first because its digits are Base64 letters, too. Text that reads as hex is taken
	// for AES alone, even if that fails.
	if (auto bytes = Ciphers::FromHex(text))
		plain = Ciphers::AesCbcDecrypt(*bytes, payloadKey, payloadIV);
	else if (auto block = Ciphers::FromBase64(text))
		plain = Ciphers::RsaDecrypt(*block, privateKey);
	auto value = plain ? Json::Parse(*plain) : std::nullopt;
	return value && value->IsObject() ? *value : Json();
}

std::string Keys::Sign(std::string_view text) const {
	return Ciphers::ToBase64(Ciphers::RsaSignSha1(text, privateKey).value_or(""));
}

} // namespace Service
