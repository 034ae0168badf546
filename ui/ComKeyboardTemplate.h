#pragma once

// Registers the text panel's object template, "Scripts/ComKeyboard".
void RegisterKeyboardTemplate();
