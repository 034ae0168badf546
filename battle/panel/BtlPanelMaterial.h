#pragma once
#include "engine/render/Material.h"

class RawImageEx;

// The materials of a battle's panels: a figure whose edges fade into its frame, and one behind one, two or three
// strokes of a brush. None for another path.
MaterialPtr LoadPanelMaterial(const std::string& path);
// The image shows the same part of its texture through them.
void SetPanelMaterials(RawImageEx& image, std::initializer_list<Material*> materials);
// The figure in it fades into what surrounds it.
void SetFadingEdges(RawImageEx& image, const std::string& material);
