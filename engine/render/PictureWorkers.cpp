#include "engine/render/PictureWorkers.h"

#include <semaphore.h>
#include <zlib.h>

#include <future>
#include <mutex>
#include <thread>

#include "engine/render/Graphics.h"

namespace {
constexpr int64_t SMALL = 64 * 64;  // pixels that are decoded more quickly than handed over
constexpr uint32_t SIDE_MAX = 8192;
constexpr size_t WORKERS = 3;

using Colors = std::vector<Color32>;
using Work = std::packaged_task<Colors()>;

class Workers {
public:
    static Workers& Get() {
        static Workers workers;
        return workers;
    }
    Workers() { sem_init(&m_Works, 0, 0); }
    ~Workers() {
        for (size_t i = 0; i < m_Threads.size(); ++i) sem_post(&m_Works);
        m_Threads.clear();  // each ends when it finds nothing to do
        sem_destroy(&m_Works);
    }
    void Add(std::function<void()> work, bool decodes) {
        {
            std::lock_guard lock(m_Lock);
            auto& queue = decodes ? m_Decoding : m_Other;
            ++queue.open;
            queue.works.push_back(std::move(work));
            if (m_Threads.size() < std::min(queue.works.size(), WORKERS)) m_Threads.emplace_back([this] { Run(); });
        }
        sem_post(&m_Works);  // unlike a condition variable it never keeps the game waiting for a worker that wakes
    }
    bool IsDecoding() const { return m_Decoding.open > 0; }
    bool IsBusy() const { return IsDecoding() || m_Other.open > 0; }

private:
    struct Queue {
        std::deque<std::function<void()>> works;
        std::atomic<int32_t> open = 0;
    };
    void Run() {
        for (;;) {
            while (sem_wait(&m_Works) != 0) continue;  // a signal came between
            std::unique_lock lock(m_Lock);
            // The game may wait for a picture, never for the rest.
            auto& queue = m_Decoding.works.empty() ? m_Other : m_Decoding;
            if (queue.works.empty()) return;
            auto work = std::move(queue.works.front());
            queue.works.pop_front();
            lock.unlock();
            work();
            work = nullptr;
            --queue.open;
        }
    }
    std::mutex m_Lock;
    sem_t m_Works;  // counts them
    Queue m_Decoding, m_Other;
    std::vector<std::jthread> m_Threads;
};

class ComingTexture : public RemadeTexture {
public:
    ComingTexture(int32_t width, int32_t height, std::function<Colors()> make, const std::string& name)
        : RemadeTexture(width, height), m_Make([make = std::move(make), count = size_t(width) * size_t(height)] {
              Colors pixels = make();
              pixels.resize(count, Color32(0, 0, 0, 0));
              return pixels;
          }) {
        m_Name = name;
        Prepare();
    }
    ~ComingTexture() override { Leave(); }
    void Prepare() override {
        if (m_Work || IsUploaded()) return;
        m_Work = std::make_shared<Work>(m_Make);
        m_Coming = m_Work->get_future();
        Workers::Get().Add(
            [work = std::weak_ptr(m_Work)] {
                if (auto wanted = work.lock()) (*wanted)();  // or its texture has gone
            },
            true);
        Keep();
    }
    std::function<Colors()> LaterPixels() const override { return m_Make; }
    Colors Pixels() const override {
        const auto work = std::exchange(m_Work, nullptr);
        return work ? m_Coming.get() : m_Make();
    }

private:
    void Forget() override {
        Leave();
        RemadeTexture::Forget();
    }
    // What was decoded and never shown goes beside the game, too: large memory takes a while to give back.
    void Leave() {
        const bool decoded = m_Work && m_Coming.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
        m_Coming = {};
        if (decoded && Graphics::IsStarted()) PictureWorkers::Add([work = std::move(m_Work)] {});
        m_Work = nullptr;
    }
    const std::function<Colors()> m_Make;
    mutable std::shared_ptr<Work> m_Work;
    mutable std::future<Colors> m_Coming;
};

// Its checksums tell; 0 x 0 for all else.
std::pair<int32_t, int32_t> SizeOfWholePng(std::span<const uint8_t> bytes) {
    auto number = [&](size_t at) {
        return uint32_t(bytes[at]) << 24 | uint32_t(bytes[at + 1]) << 16 | uint32_t(bytes[at + 2]) << 8 | bytes[at + 3];
    };
    auto word = [&](size_t at) { return std::string_view(reinterpret_cast<const char*>(&bytes[at]), 4); };
    if (bytes.size() < 8 || word(0) != "\x89PNG" || word(4) != "\r\n\x1a\n") return {};
    std::pair<uint32_t, uint32_t> size;
    for (size_t at = 8; bytes.size() - at >= 12;) {
        const size_t length = number(at);
        if (length > bytes.size() - at - 12) return {};
        if (crc32(0, &bytes[at + 4], uInt(length + 4)) != number(at + 8 + length)) return {};
        if (at == 8) {
            if (word(at + 4) != "IHDR" || length != 13) return {};
            size = {number(16), number(20)};
            if (size.first - 1 >= SIDE_MAX || size.second - 1 >= SIDE_MAX) return {};
        }
        if (word(at + 4) == "IEND") return size;
        at += 12 + length;
    }
    return {};
}
}  // namespace

bool PictureWorkers::IsDecoding() { return Workers::Get().IsDecoding(); }
void PictureWorkers::Add(std::function<void()> work) { Workers::Get().Add(std::move(work), false); }
void PictureWorkers::Wait() {
    while (Workers::Get().IsBusy()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
}

TexturePtr PictureWorkers::Decode(std::span<const uint8_t> bytes, const std::string& name) {
    const auto [width, height] = SizeOfWholePng(bytes);
    if (int64_t(width) * height <= SMALL) return nullptr;
    const auto kept = std::make_shared<const std::vector<uint8_t>>(bytes.begin(), bytes.end());
    return Make(
        width, height, [kept, name] { return DecodeImage(*kept, name).pixels; }, name);
}

TexturePtr PictureWorkers::Make(int32_t width, int32_t height, std::function<Colors()> make, const std::string& name) {
    return std::make_shared<ComingTexture>(width, height, std::move(make), name);
}
