/*
 * Fetches shipped content by path: templates from the TemplateStore, files from the shipped
 * folder, and text by decoding those bytes as UTF-8.
 */
#include "framework/util/UtilResource.h"

#include "engine/base/File.h"
#include "engine/base/Path.h"
#include "engine/base/Text.h"
#include "engine/scene/TemplateStore.h"

SceneObject* UtilResource::Load(const std::string& path) { return TemplateStore::Find(path); }

Bytes UtilResource::LoadBinary(const std::string& path) {
    auto safe = SafePath(Folders().shipped, path);
    if (!safe) return LogError(safe.Error()), Bytes();
    // The bare path comes first, so a full file name works too. The first existing file decides,
    // even if reading it fails.
    for (auto extension : {"", ".txt", ".bytes", ".csv", ".xml", ".json"})
        if (FileExists(*safe + extension)) return ReadFile(*safe + extension).ValueOr({});
    LogWarning("there is no shipped file " + path);
    return {};
}

std::string UtilResource::LoadText(const std::string& path) { return Decode(LoadBinary(path), Encoding::Utf8); }

int32_t UtilPlatform::GetAndroidStorageRestSize() { return FreeSpaceMiB(Folders().cache); }
