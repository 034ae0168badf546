#include "engine/base/Codec.h"

#include <openssl/bio.h>
#include <openssl/err.h>
#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/pkcs12.h>
#include <openssl/rand.h>
#include <openssl/rsa.h>
#include <openssl/x509.h>
#include <zlib.h>

#include "engine/base/Log.h"

namespace {
template <class T, auto FREE>
struct Freed {
    void operator()(T* object) const { FREE(object); }
};
template <class T, auto FREE>
using Owned = std::unique_ptr<T, Freed<T, FREE>>;

Result<Bytes> Aes(ByteView from, ByteView key, ByteView vector, bool encrypt) {
    if (key.size() != 32 || vector.size() != 16) return Failure{"AES: the key needs 32 bytes and the vector 16"};
    if (from.size() > INT32_MAX - 64) return Failure{"AES: too long"};
    Owned<EVP_CIPHER_CTX, EVP_CIPHER_CTX_free> context(EVP_CIPHER_CTX_new());
    Bytes to(from.size() + 32);
    int done = 0, last = 0;
    bool good = EVP_CipherInit_ex(context.get(), EVP_aes_256_cbc(), nullptr, key.data(), vector.data(), encrypt) == 1 &&
                EVP_CipherUpdate(context.get(), to.data(), &done, from.data(), static_cast<int>(from.size())) == 1 &&
                EVP_CipherFinal_ex(context.get(), to.data() + done, &last) == 1;
    ERR_clear_error();
    if (!good) return Failure{"AES: wrong key or damaged data"};
    to.resize(static_cast<size_t>(done + last));
    return to;
}

Bytes Digest(ByteView bytes, const EVP_MD* kind) {
    Bytes digest(EVP_MAX_MD_SIZE);
    unsigned length = 0;
    VERIFY(EVP_Digest(bytes.data(), bytes.size(), digest.data(), &length, kind, nullptr) == 1);
    digest.resize(length);
    return digest;
}

Result<Bytes> Rsa(void* key, ByteView from, decltype(EVP_PKEY_encrypt_init)* start, decltype(EVP_PKEY_encrypt)* run) {
    if (!key) return Failure{"RSA: no key"};
    Owned<EVP_PKEY_CTX, EVP_PKEY_CTX_free> context(EVP_PKEY_CTX_new(static_cast<EVP_PKEY*>(key), nullptr));
    size_t length = 0;
    Bytes to;
    bool good = context && start(context.get()) == 1 &&
                EVP_PKEY_CTX_set_rsa_padding(context.get(), RSA_PKCS1_PADDING) == 1 &&
                run(context.get(), nullptr, &length, from.data(), from.size()) == 1;
    if (good) {
        to.resize(length);
        good = run(context.get(), to.data(), &length, from.data(), from.size()) == 1;
    }
    ERR_clear_error();
    if (!good) return Failure{"RSA: wrong key or damaged data"};
    to.resize(length);
    return to;
}
}  // namespace

Result<Bytes> AesEncrypt(ByteView plain, ByteView key, ByteView vector) { return Aes(plain, key, vector, true); }
Result<Bytes> AesDecrypt(ByteView secret, ByteView key, ByteView vector) { return Aes(secret, key, vector, false); }

Bytes Pbkdf2Sha1(ByteView password, ByteView salt, int32_t rounds, size_t count) {
    Bytes out(count);
    VERIFY(PKCS5_PBKDF2_HMAC(password.Text().data(), static_cast<int>(password.size()), salt.data(),
                             static_cast<int>(salt.size()), rounds, EVP_sha1(), static_cast<int>(count),
                             out.data()) == 1);
    return out;
}

Bytes Md5(ByteView bytes) { return Digest(bytes, EVP_md5()); }
Bytes Sha1(ByteView bytes) { return Digest(bytes, EVP_sha1()); }
Bytes Sha256(ByteView bytes) { return Digest(bytes, EVP_sha256()); }

std::string ToHex(ByteView bytes) {
    std::string text;
    for (uint8_t byte : bytes) {
        text += "0123456789abcdef"[byte >> 4];
        text += "0123456789abcdef"[byte & 15];
    }
    return text;
}

Result<Bytes> FromHex(std::string_view text) {
    auto digit = [](char c) {
        return c >= '0' && c <= '9' ? c - '0' : (c | 32) >= 'a' && (c | 32) <= 'f' ? (c | 32) - 'a' + 10 : -1;
    };
    Bytes bytes;
    if (text.size() % 2) return Failure{"hexadecimal text: an odd number of digits"};
    for (size_t i = 0; i < text.size(); i += 2) {
        int high = digit(text[i]), low = digit(text[i + 1]);
        if (high < 0 || low < 0) return Failure{"hexadecimal text: a character that is no digit"};
        bytes.push_back(static_cast<uint8_t>(high << 4 | low));
    }
    return bytes;
}

std::string ToBase64(ByteView bytes) {
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
    int length =
        EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), bytes.data(), static_cast<int>(bytes.size()));
    text.resize(static_cast<size_t>(length));
    return text;
}

Result<Bytes> FromBase64(std::string_view text) {
    Bytes bytes;
    bytes.reserve(text.size() / 4 * 3);
    uint32_t bits = 0;
    size_t characters = 0, padding = 0;
    for (char c : text) {
        if (c == ' ' || c == '\t' || c == '\r' || c == '\n') continue;
        int value = c >= 'A' && c <= 'Z'   ? c - 'A'
                    : c >= 'a' && c <= 'z' ? c - 'a' + 26
                    : c >= '0' && c <= '9' ? c - '0' + 52
                    : c == '+'             ? 62
                    : c == '/'             ? 63
                                           : -1;
        if (c == '=')
            value = 0, ++padding;
        else if (padding)
            return Failure{"Base64: text behind the padding"};
        if (value < 0) return Failure{"Base64: a character that does not belong there"};
        bits = bits << 6 | static_cast<uint32_t>(value);
        if (++characters % 4) continue;
        for (int shift = 16; shift >= 0; shift -= 8) bytes.push_back(static_cast<uint8_t>(bits >> shift));
        bits = 0;
    }
    if (characters % 4 || padding > 2) return Failure{"Base64: cut off"};
    bytes.resize(bytes.size() - padding);
    return bytes;
}

Bytes Deflate(ByteView bytes) {
    z_stream stream{};
    VERIFY(deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, -15, 8, Z_DEFAULT_STRATEGY) == Z_OK);
    Bytes out(deflateBound(&stream, bytes.size()));
    stream.next_in = const_cast<uint8_t*>(bytes.data());
    stream.avail_in = static_cast<uInt>(bytes.size());
    stream.next_out = out.data();
    stream.avail_out = static_cast<uInt>(out.size());
    VERIFY(deflate(&stream, Z_FINISH) == Z_STREAM_END);
    out.resize(stream.total_out);
    deflateEnd(&stream);
    return out;
}

Result<Bytes> Inflate(ByteView bytes, size_t limit) {
    z_stream stream{};
    VERIFY(inflateInit2(&stream, -15) == Z_OK);
    stream.next_in = const_cast<uint8_t*>(bytes.data());
    stream.avail_in = static_cast<uInt>(bytes.size());
    Bytes out(std::min(std::max<size_t>(bytes.size() * 4, 4096), limit));
    int state = Z_OK;
    while (state == Z_OK) {
        if (stream.total_out == out.size()) {
            if (out.size() >= limit) break;
            out.resize(std::min(out.size() * 2, limit));
        }
        stream.next_out = out.data() + stream.total_out;
        stream.avail_out = static_cast<uInt>(out.size() - stream.total_out);
        state = inflate(&stream, Z_NO_FLUSH);
    }
    out.resize(stream.total_out);
    inflateEnd(&stream);
    if (state == Z_OK) return Failure{"compressed data: larger than " + std::to_string(limit) + " bytes"};
    if (state != Z_STREAM_END) return Failure{"compressed data: damaged or cut off"};
    return out;
}

Bytes RandomBytes(size_t count) {
    Bytes bytes(count);
    VERIFY(RAND_bytes(bytes.data(), static_cast<int>(count)) == 1);
    return bytes;
}

std::string RandomGuid() {
    Bytes bytes = RandomBytes(16);
    bytes[6] = (bytes[6] & 0x0F) | 0x40;
    bytes[8] = (bytes[8] & 0x3F) | 0x80;
    std::string text = ToHex(bytes);
    for (size_t at : {20, 16, 12, 8}) text.insert(at, "-");
    return text;
}

Result<RsaKey> RsaKey::FromCertificate(std::string_view pem) {
    Owned<BIO, BIO_free_all> source(BIO_new_mem_buf(pem.data(), static_cast<int>(pem.size())));
    Owned<X509, X509_free> certificate(PEM_read_bio_X509(source.get(), nullptr, nullptr, nullptr));
    EVP_PKEY* key = certificate ? X509_get_pubkey(certificate.get()) : nullptr;
    ERR_clear_error();
    if (!key) return Failure{"RSA: no certificate"};
    RsaKey made;
    made.m_Key = std::shared_ptr<void>(key, [](void* old) { EVP_PKEY_free(static_cast<EVP_PKEY*>(old)); });
    return made;
}

Result<RsaKey> RsaKey::FromPkcs12(ByteView bytes, const std::string& password) {
    const uint8_t* from = bytes.data();
    Owned<PKCS12, PKCS12_free> file(d2i_PKCS12(nullptr, &from, static_cast<long>(bytes.size())));
    EVP_PKEY* key = nullptr;
    X509* certificate = nullptr;
    if (file) PKCS12_parse(file.get(), password.c_str(), &key, &certificate, nullptr);
    X509_free(certificate);
    ERR_clear_error();
    if (!key) return Failure{"RSA: wrong password or no private key"};
    RsaKey made;
    made.m_Key = std::shared_ptr<void>(key, [](void* old) { EVP_PKEY_free(static_cast<EVP_PKEY*>(old)); });
    return made;
}

Result<Bytes> RsaKey::Encrypt(ByteView plain) const {
    return Rsa(m_Key.get(), plain, EVP_PKEY_encrypt_init, EVP_PKEY_encrypt);
}
Result<Bytes> RsaKey::Decrypt(ByteView secret) const {
    return Rsa(m_Key.get(), secret, EVP_PKEY_decrypt_init, EVP_PKEY_decrypt);
}
