#pragma once

#include "engine/base/Json.h"
#include "game/net/requests/RequstToken.h"

#include <string_view>
#include <vector>

namespace NetServices {

/// What requests and answers carry enciphered or signed, with the keys of the build.
class Payload {
public:
	/// The members "a" to "e", at random, so that equal requests are not enciphered alike.
	static Json Filler();
	/// Seconds since 1970 in UTC.
	static int64_t Date();

	/// A record or a list, which some services send as the text that holds it; null for anything else.
	static Json Unquoted(const Json &value);
	static std::vector<Json> ListIn(const Json &value); ///< its elements

	static std::string Encipher(const Json &value);
	/// Null, without a word in the log, when the text holds no enciphered JSON.
	static Json Decipher(std::string_view hex);

	/// Whether the answer is signed and meant for the request with this token.
	static bool IsSignedMember(const Json &answer, std::string_view member, const RequstToken &token);
	/// Takes the signature out of the answer.
	static bool IsSignedWhole(Json &answer, const RequstToken &token);
	/// Puts the object that is packed in "data" in its place.
	static bool Unpack(Json &answer, const RequstToken &token);
};

} // namespace NetServices
