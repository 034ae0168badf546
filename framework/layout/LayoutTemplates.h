#pragma once
#include "engine/scene/Asset.h"

class ViewBase;

// A part of a template that wants a script: its object, and the words of its view's label ("button Ok").
struct LayoutPart {
    SceneObject* object;
    const ViewBase* view;
    std::vector<std::string> words;
};

// Makes the object templates "Layout/<folder>/<name>_layout_root" from the files below content/layouts, when they are
// first asked for: <name>.layout (docs/layouts.md), or <name>.xml with <name>_anim.xml. A path without a file gets a
// plain panel with its name.
class LayoutTemplates {
public:
    static void Install();  // once, at the start
    // The place of a layout's source below content/layouts, without extension: "c_win/root_c_win_s".
    static std::string SourceOf(const std::string& path);
    static bool Build(const std::string& path, SceneObject& root);

private:
    static Asset LoadPack(const std::string& path);
};
