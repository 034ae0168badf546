#include "engine/base/File.h"
#include "engine/base/Path.h"
#include "engine/base/Text.h"
#include "engine/render/VectorPicture.h"
#include "engine/sound/FilmFile.h"
#include "tools/content/Content.h"

// NAME.film: a picture a frame, named like the cue that it tells ("-": none; ":" stands for a space).
void PackFilms(const std::string& from, const std::string& to) {
    constexpr int32_t PER_SECOND = 10;
    for (auto& file : ListFiles(from)) {
        std::vector<FilmFile::Frame> frames;
        for (auto& picture : VectorPicture::Read(ReadSource(file), file))
            frames.push_back({picture.Draw(1), picture.name == "-" ? "" : Replace(picture.name, ":", " ")});
        if (frames.empty()) throw FormatError(file + ": a film without pictures");
        const std::string name = std::string(FileName(WithoutExtension(file))) + ".usm";
        WriteResult(JoinPath(FolderOf(to), "data/Assets/cri/" + name), FilmFile::Make(frames, PER_SECOND));
    }
}
