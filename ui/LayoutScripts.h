#pragma once
#include <vector>

class SceneObject;
struct LayoutPart;

// Puts on a new template's objects the scripts that its layout names ("paste" in docs/layouts.md):
//   button TYPE       a button of that eUiBtnType, with the relay on its "hit_check"
void PasteLayoutScripts(SceneObject& root, const std::vector<LayoutPart>& parts);

// "Ok", "Btn07" ...; None for another word.
int32_t ButtonTypeOf(const std::string& name);
