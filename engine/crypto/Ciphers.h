#pragma once

#include <optional>
#include <string>
#include <string_view>

/// Ciphers, digests and bytes written as text. Bytes are kept in strings. What cannot be done (a key of the wrong
/// length, damaged data) gives nothing; no input throws.
namespace Ciphers {

/// AES-256 with PKCS#7 padding: a key of 32 bytes, and for the chained form a start block of 16.
std::optional<std::string> AesEcbEncrypt(std::string_view bytes, std::string_view key);
std::optional<std::string> AesEcbDecrypt(std::string_view bytes, std::string_view key);
std::optional<std::string> AesCbcEncrypt(std::string_view bytes, std::string_view key, std::string_view start);
std::optional<std::string> AesCbcDecrypt(std::string_view bytes, std::string_view key, std::string_view start);

/// DES, chained, with PKCS#7 padding: key and start block of 8 bytes. Too weak for secrets.
std::optional<std::string> DesCbcEncrypt(std::string_view bytes, std::string_view key, std::string_view start);
std::optional<std::string> DesCbcDecrypt(std::string_view bytes, std::string_view key, std::string_view start);

/// RSA with PKCS#1 v1.5 padding. The public key is XML text with the elements Modulus and Exponent in Base64.
std::optional<std::string> RsaEncrypt(std::string_view bytes, std::string_view publicKey);
/// True when the signature over the SHA-1 digest of these bytes was made with the key's private half.
bool RsaVerifySha1(std::string_view bytes, std::string_view signature, std::string_view publicKey);

/// The other side of both, with the private key as PEM text.
std::optional<std::string> RsaDecrypt(std::string_view bytes, std::string_view privateKey);
std::optional<std::string> RsaSignSha1(std::string_view bytes, std::string_view privateKey);

/// 32 bytes by scrypt, which is slow on purpose.
std::optional<std::string> HashPassword(std::string_view password, std::string_view salt);
/// That nobody can foresee.
std::optional<std::string> RandomBytes(size_t count);

std::string Md5(std::string_view bytes);  ///< 16 bytes
std::string Sha1(std::string_view bytes); ///< 20 bytes

std::string ToBase64(std::string_view bytes);
/// White space between the characters is skipped.
std::optional<std::string> FromBase64(std::string_view text);
std::string ToHex(std::string_view bytes); ///< two lower-case digits a byte
/// Digits of either case.
std::optional<std::string> FromHex(std::string_view text);

} // namespace Ciphers
