#pragma once
#include "ui/windows/PlainWindow.h"

class UIShopWindow : public PlainWindow {
public:
    void SetUp(std::uint32_t shopCode, std::uint32_t initCategory);
    static void OpenShopWindow(std::uint32_t shopCode, std::uint32_t initCategory,
                               std::optional<std::uint64_t> systemRecommendedItemCode = {},
                               const Callback<>& onCloseButtonAction = {}, bool isSkipShowGameMenu = false,
                               std::optional<std::uint64_t> buyShopItemCode = {});
};
