/*
 * Gives the field's manager and objects the shared AttentionToAll behaviour as an engine
 * component.
 */
#include "characters/actions/AttentionToAll.h"
#include "engine/ComponentType.h"
#include "field/scene/FieldManager.h"

class FieldCharacterAttentionController
    : public AttentionToAll<Norwend::Zoz::FieldManager, Norwend::Zoz::FieldObjectData> {};
COMPONENT(FieldCharacterAttentionController);
