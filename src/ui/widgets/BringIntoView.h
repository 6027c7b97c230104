#pragma once

class SceneObject;

// Scrolls a list no further than it takes to see all of one entry.
void BringIntoView(const SceneObject& entry);
