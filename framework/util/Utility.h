#pragma once
#include "engine/base/Base.h"
#include "engine/base/Bytes.h"
#include "engine/base/DateTime.h"
#include "engine/base/Error.h"
#include "engine/base/Math.h"
#include "engine/scene/SceneObject.h"

class Utility {
public:
    static constexpr DateTime UNIX_EPOCH{719162 * TimeSpan::DAY};

    // Little-endian values; the offset moves behind what was read. Past the end they raise FormatError.
    static uint8_t GetValueByte(ByteView bytes, int32_t& offset);
    static int16_t GetValueInt16(ByteView bytes, int32_t& offset);
    static uint16_t GetValueUInt16(ByteView bytes, int32_t& offset);
    static int32_t GetValueInt32(ByteView bytes, int32_t& offset);
    static uint32_t GetValueUInt32(ByteView bytes, int32_t& offset);
    static float GetValueFloat(ByteView bytes, int32_t& offset);
    static std::string GetAsciiString(ByteView bytes, int32_t& offset, int32_t length);  // up to its first zero
    static std::string GetString(ByteView bytes, int32_t length, int32_t& offset);       // `length` bytes of UTF-16
    static std::string GetString(ByteView bytes, int32_t& offset);                       // behind its int16 length

    // UNIX time counts whole seconds; the rest is in the device's zone.
    static DateTime GetLocalDateTime(int64_t unixTime) { return DateTime::FromUnix(unixTime).ToLocal(); }
    static int64_t GetTargetUnixTime(int32_t year, int32_t month, int32_t day, int32_t hour, int32_t minute,
                                     int32_t second) {
        return DateTime(year, month, day, hour, minute, second).ToUtc().ToUnix();
    }
    static int64_t GetCurrentUnixTime() { return DateTime::UtcNow().ToUnix(); }
    static bool IsWithinPeriod(int64_t current, int64_t start, int64_t end);  // 0 = without that bound
    static std::string GetDayStringFromUNIXTime(int64_t unixTime) {
        return GetLocalDateTime(unixTime).ToText("yyyy/MM/dd");
    }
    static std::string GetTimeStringFromUNIXTime(int64_t unixTime) {
        return GetLocalDateTime(unixTime).ToText("HH:mm");
    }
    static bool IsAcrossHour(int64_t prev, int64_t next);
    static bool IsAcrossDay(int64_t prev, int64_t next);

    // Files below the program's own folders; "file://" may stand before the path. Any other path is refused.
    static bool ExistStorageFile(std::string_view path);
    static Result<void> SaveToStorage(std::string_view path, ByteView bytes, bool overwrite);
    // The callback changes the present bytes, which then replace the file whole.
    static Result<void> UpdateToStorage(std::string_view path, const std::function<void(Bytes&)>& callback);
    static Result<Bytes> LoadFromStorage(std::string_view path);
    static Result<void> DeleteFromStorage(std::string_view path);

    static SceneObject* FindGameObject(std::string_view name);
    static void SetActiveGameObject(SceneObject* go, bool active);
    static void SetActiveGameObjectRecursively(SceneObject* go, bool flag) { SetActiveGameObject(go, flag); }
    static bool IsActiveGameObject(const SceneObject* go) { return go && go->ActiveInHierarchy(); }
    static void SetLayerRecursively(SceneObject* go, int32_t layer);
    // Below `root`, not `root` itself; depth first.
    static SceneObject* SearchGameObjectRecursively(std::string_view name, const SceneObject* root);
    static SceneObject* SearchContainsTransformRecursively(std::string_view name, const SceneObject* root);
    template <class T>
    static T* SearchComponentRecursively(std::string_view name, const SceneObject* root) {
        return GetSafeComponent<T>(SearchGameObjectRecursively(name, root));
    }
    template <class T>
    static T* GetGameObjectComponent(std::string_view name) {
        return GetSafeComponent<T>(FindGameObject(name));
    }
    template <class T>
    static T* GetSafeComponent(const SceneObject* go) {
        return go ? go->Get<T>() : nullptr;
    }
    template <class T, class F>
    static void ForEachComponent(const SceneObject* go, bool includeInactive, F action) {
        if (go)
            for (T* one : go->GetAllBelow<T>(includeInactive ? eSearch::ALL : eSearch::ACTIVE)) action(one);
    }
    static void DestroyMaterial(SceneObject* go);
    static bool IsPointerOverGameObject();  // whether the first touch lies on something of the canvas

    static int32_t GetTextLineCount(std::string_view text);
    static std::string RemoveRichTextTag(std::string_view text);   // from a line's first "<" to its last ">"
    static std::string RemoveRichTextTag2(std::string_view text);  // every tag
    static std::string RemoveNewLineCodeText(std::string_view text);
    static void ReplaceRichTextTag(std::string& text);  // takes out "<size" and "<b>"
    // Where the word stands, in 16-bit units; ends with -1 unless the last one ends the text.
    static std::vector<int32_t> SearchStringIndex(std::string_view text, std::string_view searchWord);
    static std::string MakeWebsafeBase64(std::string_view input);
    static int32_t GetVersionValue(std::string_view versionString);  // "1.2.3" is 123; raises FormatError

    static int32_t CalculateSdbmHash(ByteView bytes, int32_t initValue = 65599);
    static bool IsRanged(float val, float min, float max) { return min <= val && val <= max; }
    static std::vector<int32_t> SepalateDigit(int64_t number);  // raises FormatError below 0
    static void SepalateDigit(int64_t number, std::vector<int32_t>& list) { list = SepalateDigit(number); }
    static float SqrDistance(Vec3 a, Vec3 b) { return Dot(a - b, a - b); }
    template <class T>
    static constexpr int32_t EnumCount() {
        return T::NUM;
    }
    template <class T>
    static void Swap(T& a, T& b) {
        std::swap(a, b);
    }
};
