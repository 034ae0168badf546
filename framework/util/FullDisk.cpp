#include "framework/util/FullDisk.h"

#include "engine/base/File.h"
#include "engine/base/Path.h"

bool CanSave() {
    constexpr size_t ROOM = 1 << 20;
    const std::string path = JoinPath(Folders().persistent, "room");
    const bool written = static_cast<bool>(WriteFile(path, std::string(ROOM, ' ')));
    (void)DeleteFile(path);
    return written;
}

std::string OrFullDisk(const std::string& otherwise) {
    return CanSave() ? otherwise : "データを保存できません。\nストレージの空き容量をご確認ください。";
}
