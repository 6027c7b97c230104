#include <gtest/gtest.h>

#include "ui/framework/CommonDialogTemplate.h"

TEST(ServerResults, HaveTextsByTheirNames) {
    using Norwend::Zoz::CommonDialogTemplate;
    EXPECT_EQ(CommonDialogTemplate::TextKey(109), "DIC_ERROR_MAINTENANCE");
    EXPECT_EQ(CommonDialogTemplate::TextKey(9999), "DIC_9999");
}
