/*
 * Writes an MD5 digest as hex digits without padding.
 */
#include "game/save/FileCompression.h"

#include "engine/base/Texts.h"
#include "engine/crypto/Ciphers.h"

std::string FileCompression::encrypt(std::string_view text) {
	std::string digits;
	for (char byte : Ciphers::Md5(text)) {
		std::string two = ToUpper(Ciphers::ToHex({&byte, 1}));
		// Byte 0x0A gives A, and 0x00 still gives 0.
		digits += two[0] == '0' ? two.substr(1) : two;
	}
	return digits;
}
