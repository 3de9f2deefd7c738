#pragma once

#include "engine/base/Json.h"

#include <string>
#include <string_view>

namespace Service {

/// The service's ciphers: the one that it shares with the game, and the private half of its key.
class Keys {
public:
	/// Throws when they cannot work.
	Keys(std::string payloadKey, std::string payloadIV, std::string privateKey);

	/// As hex text.
	std::string Encipher(const Json &value) const;
	/// Enciphered, then packed into Base64 text.
	std::string Pack(const Json &value) const;
	/// The object that the game enciphered with either cipher; null when the text holds none.
	Json Decipher(std::string_view text) const;
	/// As Base64 text.
	std::string Sign(std::string_view text) const;

private:
	std::string payloadKey, payloadIV, privateKey;
};

} // namespace Service
