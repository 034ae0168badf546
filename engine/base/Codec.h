#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "engine/base/Bytes.h"
#include "engine/base/Error.h"

// AES-256-CBC with PKCS#7 padding; the key has 32 bytes, the vector 16.
Result<Bytes> AesEncrypt(ByteView plain, ByteView key, ByteView vector);
Result<Bytes> AesDecrypt(ByteView secret, ByteView key, ByteView vector);

Bytes Pbkdf2Sha1(ByteView password, ByteView salt, int32_t rounds, size_t count);

Bytes Md5(ByteView bytes);          // 16 bytes
Bytes Sha1(ByteView bytes);         // 20 bytes
Bytes Sha256(ByteView bytes);       // 32 bytes
std::string ToHex(ByteView bytes);  // lower case
Result<Bytes> FromHex(std::string_view text);

std::string ToBase64(ByteView bytes);
Result<Bytes> FromBase64(std::string_view text);  // white space is skipped, wrong padding refused

// Raw DEFLATE, without header. `limit` bounds what a small damaged or hostile input can blow up to.
Bytes Deflate(ByteView bytes);
Result<Bytes> Inflate(ByteView bytes, size_t limit = 1u << 30);

Bytes RandomBytes(size_t count);  // for keys and ids, not for games
std::string RandomGuid();         // lower case, with hyphens

// RSA with PKCS#1 v1.5 padding.
class RsaKey {
public:
    static Result<RsaKey> FromCertificate(std::string_view pem);                    // X.509, public
    static Result<RsaKey> FromPkcs12(ByteView bytes, const std::string& password);  // private
    Result<Bytes> Encrypt(ByteView plain) const;
    Result<Bytes> Decrypt(ByteView secret) const;

private:
    std::shared_ptr<void> m_Key;
};
