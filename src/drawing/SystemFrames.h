// Pens and brushes in the system's colours, and the frames drawn with them.
#pragma once

#include "ZAMCommon.h"

// Made at the first call and kept: they do not follow a later change of the system's colours.
CPen* GetSysPenBtnFace();
CPen* GetSysPenBtnHighlight();
CPen* GetSysPenBtnShadow();
CPen* GetSysPen3DDkShadow();
CPen* GetSysPen3DLight();
CPen* GetSysPenWindow();
CPen* GetSysPenScrollbar();
CBrush* GetSysBrushBtnFace();
CBrush* GetSysBrushWindow();
CBrush* GetSysBrushScrollbar();

// Each leaves the stock black pen selected, the panels the stock white brush too.
void DrawSunkenEdge(CDC*, CRect); // two pixels wide
void DrawThinRaisedEdge(CDC*, CRect);
void DrawThinSunkenEdge(CDC*, CRect);
void DrawRaisedPanel(CDC*, CRect);
void DrawSunkenPanel(CDC*, CRect);
