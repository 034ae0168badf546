#pragma once
#include <string>

// Whether the player's files can be written: the disk may be full, or may not be written to.
bool CanSave();
// What is told when something has failed: that, unless nothing can be saved, which is then the reason.
std::string OrFullDisk(const std::string& otherwise);
