// The levers that tests pull.
#pragma once
