#pragma once
#include "ui/windows/PlainWindow.h"

namespace NorwendData {
struct NorwendPartsData;
}

// Makes a new part of the Norwend of several others.
class UINorwendPartsSynthesisWindow : public PlainWindow {
public:
    void Setup(std::uint32_t serial, const NorwendData::NorwendPartsData& parts, std::uint64_t itemCode,
               std::uint32_t useCount);
    void Clear();  // the chosen materials
};
