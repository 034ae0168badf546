#include "scenes/GameUuid.h"

#include "assets/SecretlyDownload.h"
#include "data/player/GameOption.h"
#include "engine/base/Codec.h"
#include "engine/base/File.h"
#include "engine/base/Log.h"
#include "engine/base/Path.h"
#include "framework/util/DeviceCipher.h"

namespace {
std::string PathIn(const std::string& storage) {
    return JoinPath(JoinPath(storage, GameUuid::ANDROID_UUID_FOLDER), GameUuid::ANDROID_UUID_FILE_NAME);
}
std::optional<std::string> FirstLine(const std::string& path) {
    auto text = ReadTextFile(path);
    if (!text || text->empty()) return {};
    return text->substr(0, text->find('\n'));
}
// The identity in a line; empty when it is none of this device.
std::string Read(const std::optional<std::string>& line) {
    return line && line->starts_with(DeviceCipher::VERSION) ? DeviceCipher::Decipher(*line) : "";
}
}  // namespace

bool GameUuid::GetUuid(bool forceCrate) {
    if (!m_Uuid.empty() && !forceCrate) return true;
    try {
        std::string uuid;
        if (!forceCrate) {
            uuid = Read(GetFromAppExternalStorage());
            if (!uuid.empty())
                GameOption::SetUuidData(uuid);
            else
                uuid = GameOption::m_UuidData;
            // What cannot be read now may be the next time: a new one is made in its place only when the player wants
            // it.
            const std::string file = PathIn(Folders().persistent);
            if (uuid.empty() && FileExists(file) &&
                ReadTextFile(file).ValueOr(std::string(DeviceCipher::VERSION)).starts_with(DeviceCipher::VERSION))
                return false;
        }
        if (uuid.empty()) {
            uuid = RandomGuid();
            if (auto written = WriteToAppExStorage(DeviceCipher::Encipher(uuid)); !written) {
                LogError(written.Error());
                return false;
            }
            SecretlyDownload::SetFirstDownload(true);
            GameOption::SetUuidData(uuid);
        }
        m_Uuid = uuid;
        return true;
    } catch (const std::exception& error) {
        LogError(std::string("the device's identity cannot be had: ") + error.what());
        return false;
    }
}

bool GameUuid::ExistsOnEnvExternalStorage() {
    return !m_ExternalStorageDir.empty() && FileExists(PathIn(m_ExternalStorageDir));
}

bool GameUuid::MoveForAndroid11Uuid() {
    auto old = GetFromEnvExternalStorage();
    if (Read(GetFromAppExternalStorage()).empty()) {
        if (Read(old).empty() || !WriteToAppExStorage(*old)) return false;
    }
    return static_cast<bool>(DeleteFile(PathIn(m_ExternalStorageDir)));
}

std::optional<std::string> GameUuid::GetFromAppExternalStorage() { return FirstLine(PathIn(Folders().persistent)); }
std::optional<std::string> GameUuid::GetFromEnvExternalStorage() {
    return m_ExternalStorageDir.empty() ? std::nullopt : FirstLine(PathIn(m_ExternalStorageDir));
}
Result<void> GameUuid::WriteToAppExStorage(const std::string& line) {
    return WriteFile(PathIn(Folders().persistent), line + "\n", FileAccess::Private);
}
void GameUuid::Forget() { m_Uuid.clear(); }
