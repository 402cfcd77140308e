// The alpha of whatever an object shows: its widget, panel, sprite or mesh.
#pragma once

class SceneObject;

float OpacityOf(const SceneObject* object);  // 1 when it shows nothing of its own
void SetOpacity(const SceneObject* object, float alpha);
