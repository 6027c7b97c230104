#include "CameraAttributeHolder.h"

#include "engine/NotBuilt.h"

CameraAttributeHolder::CameraAttributeHolder(const Norwend::Zoz::MapAttributeDataReader&) {
    NOT_BUILT("CameraAttributeHolder");
}
CameraDirectAttributeHolder::CameraDirectAttributeHolder(const Norwend::Zoz::MapAttributeDataReader&) {
    NOT_BUILT("CameraDirectAttributeHolder");
}
