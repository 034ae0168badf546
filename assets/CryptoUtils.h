#pragma once
#include "engine/base/Bytes.h"
#include "engine/base/Error.h"

// Data files as the content server has them: Base64 of AES-256-CBC of raw DEFLATE.
class CryptoUtils {
public:
    static const std::string_view AesKey;  // in Base64
    static Result<Bytes> GetByteData(ByteView data);
    static Result<std::string> GetStringData(ByteView data);
    static Result<std::string> Encrypt(ByteView data, std::string_view iv);  // without DEFLATE; the vector in Base64
};
