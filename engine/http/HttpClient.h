#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <utility>
#include <vector>

// One transfer, described by value. Everything runs on a worker; the main thread polls.
struct HttpRequest {
    std::string url;
    bool post = false;
    std::vector<std::pair<std::string, std::string>> form;  // sent URL-encoded when `post`
    std::vector<std::string> headers;                       // "name: value"
    std::string filePath;           // when set, the body is streamed into this file, made or emptied first
    std::string proxy;              // empty = none
    // A body that is kept in memory has an end.
    int64_t mostBytes = 256 << 20;
    int32_t mostSeconds = 600;
    std::vector<std::string> pins;  // accepted public keys (see HttpPin); empty = ordinary certificate checks only
    std::string caFile;             // whom to trust in place of the system's authorities
    bool plain = true;              // false: nothing but https, also after a redirect
    bool allowFile = false;         // file:// is only followed when the caller says so, never by redirect
};

class HttpTransfer {
public:
    virtual ~HttpTransfer() = default;  // aborts what still runs
    virtual bool IsDone() const = 0;
    virtual double Progress() const = 0;   // 0..1; 0 while the length is unknown
    virtual int64_t Received() const = 0;  // bytes; changes whenever some arrive
    virtual void Abort() = 0;

    // All of these are read after IsDone.
    virtual int32_t Status() const = 0;    // HTTP status, -1 when no answer came
    virtual bool IsHttpError() const = 0;  // an answer came, with a status of 400 or more
    virtual bool IsNetworkError()
        const = 0;  // no whole answer came (also after Abort, or when the file could not be written)
    virtual const std::string& Error() const = 0;  // empty on success
    virtual const std::string& Body() const = 0;   // empty when streamed into a file
    virtual int64_t Length() const = 0;            // announced length, -1 when none was
};

std::shared_ptr<HttpTransfer> StartHttp(HttpRequest request);
int32_t RunningTransfers();

// The pin of an RSA public key given as hexadecimal text of its DER form (modulus and exponent); empty when malformed.
std::string HttpPin(const std::string& rsaKeyHex);
