#include "engine/http/HttpClient.h"

#include <curl/curl.h>
#include <openssl/sha.h>
#include <unistd.h>

#include <atomic>
#include <cstdio>
#include <mutex>
#include <thread>

namespace {
class Transfer;
std::atomic<int32_t> g_Running = 0;

// One worker drives all transfers. It is never joined at exit by force: the last transfer's end lets it stop.
class Worker {
public:
    static Worker& Get() {
        static Worker worker;
        return worker;
    }
    void Add(std::shared_ptr<Transfer> transfer) {
        {
            std::lock_guard lock(m_Lock);
            m_New.push_back(std::move(transfer));
        }
        curl_multi_wakeup(m_Multi);
    }
    void Wake() { curl_multi_wakeup(m_Multi); }

private:
    Worker() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        m_Multi = curl_multi_init();
        m_Thread = std::thread([this] { Run(); });
    }
    ~Worker() {
        m_Stop = true;
        curl_multi_wakeup(m_Multi);
        m_Thread.join();
        curl_multi_cleanup(m_Multi);
    }
    void Run();

    CURLM* m_Multi;
    std::mutex m_Lock;
    std::vector<std::shared_ptr<Transfer>> m_New, m_Running;
    std::atomic<bool> m_Stop = false;
    std::thread m_Thread;
};

class Transfer : public HttpTransfer {
public:
    explicit Transfer(HttpRequest request) : m_Request(std::move(request)) { ++g_Running; }

    bool IsDone() const override { return m_Done.load(std::memory_order_acquire); }
    double Progress() const override {
        int64_t length = m_Length;
        return IsDone() && !IsNetworkError() ? 1.0 : length > 0 ? double(m_Received) / double(length) : 0.0;
    }
    int64_t Received() const override { return m_Received; }
    void Abort() override {
        m_Abort = true;
        Worker::Get().Wake();
    }
    int32_t Status() const override { return IsDone() ? m_Status : -1; }
    bool IsHttpError() const override { return IsDone() && !m_NetworkError && m_Status >= 400; }
    bool IsNetworkError() const override { return IsDone() && m_NetworkError; }
    const std::string& Error() const override {
        static const std::string none;
        return IsDone() ? m_Error : none;
    }
    const std::string& Body() const override {
        static const std::string none;
        return IsDone() ? m_Body : none;
    }
    int64_t Length() const override { return m_Length; }

    // On the worker from here on.
    CURL* Open() {
        m_Curl = curl_easy_init();
        if (!m_Request.filePath.empty()) {
            m_File = std::fopen(m_Request.filePath.c_str(), "wb");
            if (!m_File) {
                End(CURLE_WRITE_ERROR, "cannot write " + m_Request.filePath);
                return nullptr;
            }
        }
        curl_easy_setopt(m_Curl, CURLOPT_PRIVATE, this);
        curl_easy_setopt(m_Curl, CURLOPT_URL, m_Request.url.c_str());
        const std::string protocols = m_Request.plain ? "http,https" : "https";
        curl_easy_setopt(m_Curl, CURLOPT_PROTOCOLS_STR, (protocols + (m_Request.allowFile ? ",file" : "")).c_str());
        curl_easy_setopt(m_Curl, CURLOPT_REDIR_PROTOCOLS_STR, protocols.c_str());
        curl_easy_setopt(m_Curl, CURLOPT_FOLLOWLOCATION, 1L);
        curl_easy_setopt(m_Curl, CURLOPT_MAXREDIRS, 5L);
        curl_easy_setopt(m_Curl, CURLOPT_NOSIGNAL, 1L);
        curl_easy_setopt(m_Curl, CURLOPT_CONNECTTIMEOUT, 30L);
        if (!m_File) curl_easy_setopt(m_Curl, CURLOPT_TIMEOUT, long(m_Request.mostSeconds));
        curl_easy_setopt(m_Curl, CURLOPT_PROXY, m_Request.proxy.c_str());
        curl_easy_setopt(m_Curl, CURLOPT_WRITEFUNCTION, &Transfer::OnBody);
        curl_easy_setopt(m_Curl, CURLOPT_WRITEDATA, this);
        curl_easy_setopt(m_Curl, CURLOPT_XFERINFOFUNCTION, &Transfer::OnProgress);
        curl_easy_setopt(m_Curl, CURLOPT_XFERINFODATA, this);
        curl_easy_setopt(m_Curl, CURLOPT_NOPROGRESS, 0L);
        if (m_Request.post) {
            for (auto& [name, value] : m_Request.form) {
                if (!m_Form.empty()) m_Form += '&';
                m_Form += Escape(name) + "=" + Escape(value);
            }
            curl_easy_setopt(m_Curl, CURLOPT_POST, 1L);
            // On a kept connection that ends without an answer the library would post once more by itself.
            curl_easy_setopt(m_Curl, CURLOPT_FRESH_CONNECT, 1L);
            curl_easy_setopt(m_Curl, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(m_Form.size()));
            curl_easy_setopt(m_Curl, CURLOPT_POSTFIELDS, m_Form.c_str());
        }
        m_Headers = curl_slist_append(m_Headers, "Expect:");
        for (auto& header : m_Request.headers) m_Headers = curl_slist_append(m_Headers, header.c_str());
        curl_easy_setopt(m_Curl, CURLOPT_HTTPHEADER, m_Headers);
        if (!m_Request.caFile.empty()) curl_easy_setopt(m_Curl, CURLOPT_CAINFO, m_Request.caFile.c_str());
        if (!m_Request.pins.empty()) {
            for (auto& pin : m_Request.pins) m_Pins += (m_Pins.empty() ? "" : ";") + pin;
            curl_easy_setopt(m_Curl, CURLOPT_PINNEDPUBLICKEY, m_Pins.c_str());
        }
        return m_Curl;
    }
    CURL* Easy() const { return m_Curl; }
    bool IsAborted() const { return m_Abort; }
    void End(CURLcode code, const std::string& error = {}) {
        if (m_Curl) {
            long status = 0;
            curl_easy_getinfo(m_Curl, CURLINFO_RESPONSE_CODE, &status);
            m_Status = status > 0 ? int32_t(status) : code == CURLE_OK ? 200 : -1;
            curl_easy_cleanup(m_Curl);
            m_Curl = nullptr;
        }
        curl_slist_free_all(m_Headers);
        m_Headers = nullptr;
        // Whoever waits for it gives it its name next: after a power cut that would be there, with nothing in it.
        if (m_File && code == CURLE_OK && (std::fflush(m_File) || ::fsync(::fileno(m_File)))) code = CURLE_WRITE_ERROR;
        if (m_File && std::fclose(m_File) != 0 && code == CURLE_OK) code = CURLE_WRITE_ERROR;
        m_File = nullptr;
        m_NetworkError = code != CURLE_OK;
        if (m_NetworkError)
            m_Error = !error.empty() ? error : curl_easy_strerror(code);
        else if (m_Status >= 400)
            m_Error = "HTTP status " + std::to_string(m_Status);
        m_Done.store(true, std::memory_order_release);
        --g_Running;
    }

private:
    std::string Escape(const std::string& text) {
        char* escaped = curl_easy_escape(m_Curl, text.data(), int(text.size()));
        std::string result = escaped ? escaped : "";
        curl_free(escaped);
        return result;
    }
    static size_t OnBody(char* data, size_t size, size_t count, void* self) {
        auto& t = *static_cast<Transfer*>(self);
        size_t bytes = size * count;
        if (t.m_File) {
            if (std::fwrite(data, 1, bytes, t.m_File) != bytes) return 0;
        } else {
            if (t.m_Received + int64_t(bytes) > t.m_Request.mostBytes) return 0;
            t.m_Body.append(data, bytes);
        }
        t.m_Received += int64_t(bytes);
        return bytes;
    }
    static int OnProgress(void* self, curl_off_t total, curl_off_t, curl_off_t, curl_off_t) {
        auto& t = *static_cast<Transfer*>(self);
        if (total > 0) t.m_Length = total;
        return t.m_Abort ? 1 : 0;
    }

    HttpRequest m_Request;
    CURL* m_Curl = nullptr;
    curl_slist* m_Headers = nullptr;
    std::string m_Form, m_Pins, m_Body, m_Error;
    std::FILE* m_File = nullptr;
    int32_t m_Status = -1;
    bool m_NetworkError = false;
    std::atomic<int64_t> m_Received = 0, m_Length = -1;
    std::atomic<bool> m_Done = false, m_Abort = false;
};

void Worker::Run() {
    while (!m_Stop) {
        std::vector<std::shared_ptr<Transfer>> started;
        {
            std::lock_guard lock(m_Lock);
            started.swap(m_New);
        }
        for (auto& transfer : started) {
            if (transfer->IsAborted()) {
                transfer->End(CURLE_ABORTED_BY_CALLBACK);
            } else if (CURL* easy = transfer->Open()) {
                curl_multi_add_handle(m_Multi, easy);
                m_Running.push_back(transfer);
            }
        }
        std::erase_if(m_Running, [this](auto& transfer) {
            if (!transfer->IsAborted()) return false;
            curl_multi_remove_handle(m_Multi, transfer->Easy());
            transfer->End(CURLE_ABORTED_BY_CALLBACK);
            return true;
        });
        int running = 0;
        curl_multi_perform(m_Multi, &running);
        int left = 0;
        while (CURLMsg* message = curl_multi_info_read(m_Multi, &left)) {
            if (message->msg != CURLMSG_DONE) continue;
            CURL* easy = message->easy_handle;
            CURLcode code = message->data.result;
            std::erase_if(m_Running, [&](auto& transfer) {
                if (transfer->Easy() != easy) return false;
                curl_multi_remove_handle(m_Multi, easy);
                transfer->End(code);
                return true;
            });
        }
        curl_multi_poll(m_Multi, nullptr, 0, 1000, nullptr);
    }
    for (auto& transfer : m_Running) {
        curl_multi_remove_handle(m_Multi, transfer->Easy());
        transfer->End(CURLE_ABORTED_BY_CALLBACK);
    }
}

// What the caller holds: letting go of it aborts the transfer, while the worker keeps its own share until then.
class Held : public HttpTransfer {
public:
    explicit Held(std::shared_ptr<Transfer> transfer) : m_Transfer(std::move(transfer)) {}
    ~Held() override {
        if (!m_Transfer->IsDone()) m_Transfer->Abort();
    }
    bool IsDone() const override { return m_Transfer->IsDone(); }
    double Progress() const override { return m_Transfer->Progress(); }
    int64_t Received() const override { return m_Transfer->Received(); }
    void Abort() override { m_Transfer->Abort(); }
    int32_t Status() const override { return m_Transfer->Status(); }
    bool IsHttpError() const override { return m_Transfer->IsHttpError(); }
    bool IsNetworkError() const override { return m_Transfer->IsNetworkError(); }
    const std::string& Error() const override { return m_Transfer->Error(); }
    const std::string& Body() const override { return m_Transfer->Body(); }
    int64_t Length() const override { return m_Transfer->Length(); }

private:
    std::shared_ptr<Transfer> m_Transfer;
};
}  // namespace

std::shared_ptr<HttpTransfer> StartHttp(HttpRequest request) {
    auto transfer = std::make_shared<Transfer>(std::move(request));
    Worker::Get().Add(transfer);
    return std::make_shared<Held>(transfer);
}

int32_t RunningTransfers() { return g_Running; }

std::string HttpPin(const std::string& rsaKeyHex) {
    std::string key;
    for (size_t i = 0; i + 1 < rsaKeyHex.size(); i += 2) {
        unsigned value = 0;
        if (std::sscanf(rsaKeyHex.c_str() + i, "%2x", &value) != 1) return {};
        key += char(value);
    }
    if (key.size() < 16 || key.size() > 60000 || rsaKeyHex.size() % 2) return {};
    auto wrap = [](char tag, const std::string& content) {
        std::string length;
        size_t n = content.size();
        if (n < 128) {
            length = std::string(1, char(n));
        } else if (n < 256) {
            length = {char(0x81), char(n)};
        } else {
            length = {char(0x82), char(n >> 8), char(n & 255)};
        }
        return std::string(1, tag) + length + content;
    };
    // The key as it stands in a certificate: the algorithm "RSA" and the key as a bit string.
    static const char algorithm[] = "\x30\x0d\x06\x09\x2a\x86\x48\x86\xf7\x0d\x01\x01\x01\x05\x00";
    std::string info =
        wrap(0x30, std::string(algorithm, sizeof algorithm - 1) + wrap(0x03, std::string(1, '\0') + key));
    unsigned char digest[SHA256_DIGEST_LENGTH];
    SHA256(reinterpret_cast<const unsigned char*>(info.data()), info.size(), digest);
    static const char letters[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
    std::string text = "sha256//";
    for (int i = 0; i < 30; i += 3) {
        uint32_t v = uint32_t(digest[i]) << 16 | uint32_t(digest[i + 1]) << 8 | digest[i + 2];
        for (int shift = 18; shift >= 0; shift -= 6) text += letters[v >> shift & 63];
    }
    uint32_t v = uint32_t(digest[30]) << 16 | uint32_t(digest[31]) << 8;
    for (int shift = 18; shift > 0; shift -= 6) text += letters[v >> shift & 63];
    return text + "=";
}
