#pragma once
#include "masterdata/Forward.h"

class UIAvatarComponent;

// Puts a model that has just been loaded where its window shows all of it: at the place of its person, if it has one.
void FrameCharacter(UIAvatarComponent& avatar, const NorwendData::CharacterData& data,
                    Ptr<const NorwendData::PersonTableData> person);
// The same for anybody of that size; `side`: how far beside the middle.
void FrameCharacter(UIAvatarComponent& avatar, const NorwendData::PersonTableData& size, float radius,
                    Ptr<const NorwendData::PersonTableData> person, float side = 0);
