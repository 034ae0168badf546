#pragma once
#include <span>

#include "framework/screen/UiButtonTypes.h"

// The buttons of the title's windows, in the order of TitleFormTitleLogo's enumerations.
namespace TitleButtons {
using B = eUiBtnType;
inline constexpr eUiBtnType TOP[] = {B::Btn01, B::Btn02, B::Btn03, B::Btn04, B::Btn05, B::Btn06},
                            NAME_INPUT[] = {B::Decide, B::Btn00}, TERMS1[] = {B::Btn00, B::Btn01, B::Btn02},
                            TERMS2[] = {B::Btn00, B::Btn01};
int32_t IndexOf(std::span<const eUiBtnType> types, eUiBtnType type);  // -1 = not one of them
}  // namespace TitleButtons
