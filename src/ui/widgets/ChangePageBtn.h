/*
 * Lets the user turn pages that count from 0. A press works out its target between 0 and
 * m_maxPage, and Turn() sets it before it reports it through OnPageChange, so that a listener
 * already finds the new Page().
 */
#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"

class GameButton;
class Label;

// First, previous, next, last.
class ChangePageBtn : public NorwendBehaviour {
public:
    Bound<Label> m_pageLabel{"m_pageLabel"};
    Bound<GameButton> m_btnFirst{"m_btnFirst", Absent}, m_btnPrev{"m_btnPrev", Absent};
    Bound<GameButton> m_btnLast{"m_btnLast", Absent}, m_btnNext{"m_btnNext", Absent};
    Callback<unsigned> OnPageChange;

    unsigned Page() const { return m_page; }  // from 0
    unsigned MaxPage() const { return m_maxPage; }
    void SetPage(unsigned page);
    void SetMaxPage(unsigned maxPage);
    void notifySelectPage() { OnPageChange(m_page); }

private:
    void Turn(unsigned page);
    void Btn_TopPage() { Turn(0); }
    void Btn_PrevPage() { Turn(m_page ? m_page - 1 : 0); }
    void Btn_NextPage() { Turn(std::min(m_page + 1, m_maxPage)); }
    void Btn_BottomPage() { Turn(m_maxPage); }

    // m_maxPage starts at the highest value, so that a first SetMaxPage(), even with 0, counts as
    // a change and updates buttons and label.
    unsigned m_page = 0, m_maxPage = ~0u;
    Handler topPage_{"Btn_TopPage", this, &ChangePageBtn::Btn_TopPage};
    Handler prevPage_{"Btn_PrevPage", this, &ChangePageBtn::Btn_PrevPage};
    Handler nextPage_{"Btn_NextPage", this, &ChangePageBtn::Btn_NextPage};
    Handler bottomPage_{"Btn_BottomPage", this, &ChangePageBtn::Btn_BottomPage};
};
