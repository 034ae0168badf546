#pragma once

// The scene "Dialogs": every kind of dialog, the text panel and a long list, to try out.
void RegisterDialogScene();
