#include "battle/hud/BtlUiHeader.h"

#include "assets/UiDLTexture.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/hud/BtlResUiMain.h"

UiDLTexture* BtlUiHeader::CaptionTexture() const {
    int32_t wave = Setting().m_WaveNo - 1;
    UiDLTexture* caption = wave >= 0 && wave < BtlResUiMain::TEXTURE_CAPTION_MAX ? Res().m_DlTexCaption[wave] : nullptr;
    return caption && caption->IsFound() ? caption : nullptr;
}
