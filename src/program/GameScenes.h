#pragma once

class Scene;

// Puts the game into an empty scene: the services and the common interface, which outlive every scene. The services
// sleep until a first scene wakes them.
void AddGame(Scene& scene);
// With the players' first scene, which leads to the title.
void StartGame(Scene& scene);
