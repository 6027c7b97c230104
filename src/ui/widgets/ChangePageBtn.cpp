/*
 * Keeps the page number, the label and the locks of the four buttons in step. Every change of page
 * goes through SetPage(), which itself notifies nobody.
 */
#include "ChangePageBtn.h"

#include "GameButton.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"

COMPONENT(ChangePageBtn);

void ChangePageBtn::Turn(unsigned page) {
    SetPage(page);
    notifySelectPage();
}

void ChangePageBtn::SetPage(unsigned page) {
    m_page = page;
    const auto lock = [](const Bound<GameButton>& button, bool isLocked) {
        if (button)
            button->SetButtonLock(isLocked);
    };
    const bool isLast = m_page == m_maxPage || !m_maxPage;
    lock(m_btnFirst, !m_page);
    lock(m_btnPrev, !m_page);
    lock(m_btnNext, isLast);
    lock(m_btnLast, isLast);
    m_pageLabel->text = FormatText("{0:d} / {1:d}", m_page + 1, m_maxPage + 1);
}

void ChangePageBtn::SetMaxPage(unsigned maxPage) {
    if (maxPage == m_maxPage)
        return;
    m_maxPage = maxPage;
    // Page 7 with a new last page 4 becomes page 4, without a call of OnPageChange.
    SetPage(std::min(m_page, maxPage));
}
