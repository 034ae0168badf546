/*
 * Checks layouts and pictures before they are passed on, and writes parts that were found missing
 * into the layout texts. For the latter, Find looks up a view in the lines read from a text, and
 * Source changes the text itself at that view's line. Since each change moves the lines behind it,
 * the text is read again before the next lookup.
 */
#include <algorithm>
#include <set>

#include "engine/base/File.h"
#include "engine/base/Path.h"
#include "engine/base/Reader.h"
#include "engine/base/Text.h"
#include "engine/base/Xml.h"
#include "engine/render/VectorPicture.h"
#include "framework/layout/LayoutSource.h"
#include "framework/layout/LayoutTemplates.h"
#include "tools/content/Content.h"
#include "tools/content/People.h"

namespace {
using Line = LayoutSource::Line;

// What a view is called by: its own id, and its parent's in front of it.
std::string IdOf(const Line& line) { return line.words.empty() ? line.kind : line.words[0]; }
// A title under box is "box_title", unless the line names its exid itself.
std::string ExidOf(const Line& line, const std::string& parentId) {
    for (auto& word : line.words)
        if (word.compare(0, 5, "exid=") == 0) return word.substr(5);
    return parentId + "_" + IdOf(line);
}

// Points into the lines that were searched, so those must stay alive and unchanged while it is
// used.
struct Found {
    const Line* line;
    int depth;
};
// The line of a view with that exid, id or object name.
std::optional<Found> Find(const std::vector<Line>& lines, const std::string& name, const std::string& parentId,
                          int depth = 0) {
    for (auto& line : lines) {
        // An animation is no view, nor is anything below it.
        if (line.kind == "anim") continue;
        if (IdOf(line) == name || ExidOf(line, parentId) == name) return Found{&line, depth};
        if (auto below = Find(line.children, name, IdOf(line), depth + 1)) return below;
    }
    return {};
}
// The last line of all that lies below a view; a new child goes behind it.
int32_t LastLine(const Line& line) {
    int32_t last = line.number;
    for (auto& child : line.children) last = std::max(last, LastLine(child));
    return last;
}

// A layout's file while parts are added to it.
struct Source {
    std::string file, stem, text;

    // Below `parent` (the root when it is empty), behind what is there. A parent that is missing is made first, with
    // `parentId` as its id.
    bool Add(const std::string& parent, const std::string& parentId, const std::string& line) {
        // The line numbers found here hold until the text changes.
        auto lines = LayoutSource::ReadLines(text, file);
        if (parent.empty() || parent == stem) {
            text += (text.empty() || text.ends_with("\n") ? "" : "\n") + line + "\n";
            return true;
        }
        // Only the stem is given as the parent's id, as the search starts at the root.
        auto found = Find(lines, parent, stem);
        if (!found) {
            text += "group " + parentId + "\n";
            // The new group has no line in the old list, so the text is read again.
            lines = LayoutSource::ReadLines(text, file);
            found = Find(lines, parent, stem);
            if (!found) return false;
        }
        // Two spaces for each level: below a parent at the root, whose depth is 0, the new line
        // gets 2.
        text.insert(StartOf(LastLine(*found->line) + 1), std::string(2 * (found->depth + 1), ' ') + line + "\n");
        // The insertion came behind the parent's line, so its number still holds.
        if (found->line->kind == "part") {  // it has grown into a group
            size_t at = text.find("part ", StartOf(found->line->number)), end = text.find('\n', at);
            auto name = text.find(" \"", at);
            text.replace(at, std::min(name, end) - at, "group " + text.substr(at + 5, std::min(name, end) - at - 5));
            // A group has no caption. The line grew by one character, so the caption now starts at
            // name + 1, and end - name characters reach just up to the line break: "part box
            // "box"" becomes "group box".
            if (name < end) text.erase(name + 1, end - name);
        }
        return true;
    }
    // Lines count from 1. A line past the end gives the size of the text, so inserting there
    // appends.
    size_t StartOf(int32_t line) const {
        size_t at = 0;
        while (--line > 0 && at < text.size()) at = std::min(text.find('\n', at), text.size() - 1) + 1;
        return at;
    }
    // "<parent id>_<id>" says the id alone; another exid is written out.
    static std::string IdFor(const std::string& exid, const std::string& parentId) {
        // "box_title" below box gives "title"; "other" gives "other exid=other". With nothing
        // behind the underscore it is written out too.
        if (exid.size() > parentId.size() + 1 && exid.compare(0, parentId.size() + 1, parentId + "_") == 0)
            return exid.substr(parentId.size() + 1);
        return exid + " exid=" + exid;
    }
};

// "title (TextView)" becomes "title"; a name without a type stays whole.
std::string WithoutType(const std::string& objectName) { return objectName.substr(0, objectName.find(" (")); }
}  // namespace

void PackLayouts(const std::string& from, const std::string& to) {
    LayoutSource::ClearCommon();
    auto shapes = JoinPath(from, "shapes.txt");
    // The common shapes are read before any layout that may use them.
    LayoutSource::ReadCommon(ReadSource(shapes), shapes);
    Folders().shipped = std::string(FolderOf(to));
    for (auto& file : ListFiles(from)) {
        std::string name(FileName(WithoutExtension(file)));
        // The result is thrown away: reading is the check, and an error here comes before anything
        // is copied.
        if (file.ends_with(".layout")) LayoutSource(ReadSource(file), name, file);
        if (file.ends_with(".xml")) Xml::Parse(ReadSource(file), file);
    }
    CopyContent(from, to);
}

void PackPictures(const std::string& from, const std::string& to) {
    const People people(JoinPath(FolderOf(from), "people"));
    for (auto& file : ListFiles(from)) {
        const std::string text = people.Drawn(ReadSource(file), file);
        std::string shapes;
        // Aliases and pages are no shapes, so they are left out of what is checked, as empty lines
        // to keep the numbers. The text that is written still has them.
        for (auto line : Lines(text))
            shapes += (line.starts_with("alias ") || line.starts_with("page ") ? "" : std::string(line)) + "\n";
        VectorPicture::Read(shapes, file);
        WriteResult(JoinPath(to, std::string(FileName(file))), text);
    }
}

// Each line of `missing` has at least five fields between tabs: the layout, the kind, the name,
// the parent and more. Returns how many parts were added.
int AddMissingParts(const std::string& missing, const std::string& content) {
    // One text for each layout, so that several additions to it build on each other and it is
    // written once.
    std::map<std::string, Source> sources;
    int added = 0;
    std::string noted = ReadSource(missing);
    for (auto line : Lines(noted)) {
        auto part = Split(line, '\t');
        if (part.size() < 5) continue;
        auto& source = sources[part[0]];
        if (source.file.empty()) {
            auto file = SafePath(JoinPath(content, "layouts"), LayoutTemplates::SourceOf(part[0]));
            if (!file) throw FormatError(missing + ": " + file.Error());
            source.file = *file + ".layout";
            source.stem = FileName(*file);
            // A layout that does not exist yet begins empty.
            source.text = ReadTextFile(source.file).ValueOr({});
        }
        auto &kind = part[1], &name = part[2];
        std::string parent = WithoutType(part[3]), id = WithoutType(name);
        // Read anew for each entry, as the one before may have changed the text.
        auto lines = LayoutSource::ReadLines(source.text, source.file);
        if (kind == "exid" || kind == "id" || kind == "object") {
            // Already there, perhaps from an earlier entry of this same list.
            if (Find(lines, id, source.stem)) continue;
            auto above = Find(lines, parent, source.stem);
            // An exid is shortened by the id of its parent, or by the layout's name while the
            // parent is not there.
            auto known = kind == "exid" ? Source::IdFor(id, above ? IdOf(*above->line) : source.stem) : id;
            auto shape = name.ends_with("(TextView)") ? "text " : "part ";
            added += source.Add(parent, kind == "exid" ? Source::IdFor(parent, source.stem) : parent,
                                shape + known + " \"" + id + "\"");
        } else if (kind == "image") {
            added += source.Add(parent, parent, "image " + id + " " + id);
        } else if (kind == "text") {
            added += source.Add(parent, parent, "text text_" + id + " \"" + id + "\" paste=text paste=" + id);
        } else if (kind == "button") {
            added += source.Add(parent, parent, "button btn_" + id + " " + id + " \"" + id + "\"");
        }
    }
    // Nothing is written until all entries went through, and the list is emptied last, so an error
    // on the way leaves it as it was.
    for (auto& [path, source] : sources) WriteResult(source.file, source.text);
    WriteResult(missing, "");
    return added;
}
