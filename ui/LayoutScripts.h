#pragma once
#include <string>
#include <vector>

#include "framework/screen/UiButtonTypes.h"

class SceneObject;
struct LayoutPart;

// Puts on a new template the part root with its lists, a marker on every text, and the scripts that its layout names:
//   paste=button paste=TYPE          a button of that eUiBtnType, with the relay on its "hit_check"
//   paste=templatebutton paste=TYPE  the same; as Close it also sends its layout out
//   paste=text paste=N               the text with that number; without one, the next number
//   paste=buttontext paste=TYPE      the label of a button; buttontext2: its second one
//   paste=texture paste=NAME_set     an image that gets that picture from the asset bundle of the same name
//   ... paste=fit                    at the end, for a text: it becomes smaller where its area has no room
//   paste=unitpanel                  the panel of a character in a list
//   paste=itempanel                  the panel of an item or a piece of equipment in a list
//   paste=touchmask                  an image whose mask, its alpha texture, is black where it takes no touches
//   paste=cover                      a picture of the whole screen: larger where the screen has another shape
void PasteLayoutScripts(SceneObject& root, const std::vector<LayoutPart>& parts);

// "Ok", "Btn07" ...; None for another word.
eUiBtnType ButtonTypeOf(const std::string& name);
std::string ButtonTypeName(eUiBtnType type);
