#pragma once
#include "engine/base/Base.h"
#include "engine/base/Error.h"

// The one identity that the game server knows this device by before a login. It lies in a file, enciphered for this
// device, and in the options; the file counts. It is as good as a password: never to be logged.
class GameUuid {
public:
    static constexpr const char *ANDROID_UUID_FOLDER = "vorn/com.vorn.quondale", *ANDROID_UUID_FILE_NAME = "file1";

    // Takes the identity, or makes one when there is none; `forceCrate`: a new one in any case. False: the device's
    // files cannot be used.
    static bool GetUuid(bool forceCrate);
    static const std::string& Uuid() { return m_Uuid; }

    // Older versions kept the file on storage that all programs share.
    static bool ExistsOnEnvExternalStorage();
    static bool MoveForAndroid11Uuid();  // false: it stays there
    static std::string GetEnvExternalStorageDir() { return m_ExternalStorageDir; }
    static inline std::string m_ExternalStorageDir;  // none on this system

    static std::optional<std::string> GetFromAppExternalStorage();
    static std::optional<std::string> GetFromEnvExternalStorage();
    static Result<void> WriteToAppExStorage(const std::string& line);
    static void Forget();  // as at the start of the program

private:
    static inline std::string m_Uuid;
};
