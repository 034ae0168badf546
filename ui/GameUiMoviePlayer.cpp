#include "ui/GameUiMoviePlayer.h"

GameUiMoviePlayer* GameUiMoviePlayer::Create(SceneObject*) {
    NotBuilt("GameUiMoviePlayer::Create");
    return {};
}
void GameUiMoviePlayer::SetMoviePlayerUpdate() { NotBuilt("GameUiMoviePlayer::SetMoviePlayerUpdate"); }
