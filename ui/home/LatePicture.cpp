#include "ui/home/LatePicture.h"

#include "assets/ComImageLoad.h"
#include "ui/GameUiObject.h"

void LatePicture::Show(GameUiObject* ui, const std::string& view, const std::string& file) {
    if (file == m_File) return;
    m_File = file, m_Waits = !file.empty();
    ui->SetImageDisp(view, false);
    if (file.empty()) return;
    ComImageLoad::SetRequest(file, Late(this, [this, ui = Ref(ui), view, file](const TexturePtr& picture) {
                                 if (file != m_File) return;
                                 m_Waits = false;
                                 if (!ui || !picture) return;
                                 ui->SetTextureChange(view, picture);
                                 ui->SetImageDisp(view, true);
                             }));
}
