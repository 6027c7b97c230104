#pragma once

class Scene;

// Puts the game into an empty scene: the services and the common interface, which outlive every scene, and the way to
// the title.
void StartGame(Scene& scene);
