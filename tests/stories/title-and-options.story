# The game boots through its logos to the title, and a click opens the options.
seed 7
expect scene "splash"
until scene "main menu" 15
until object btnmainmenuoptions 2
expect object mcseasontwoenabledlocal
expect object mcseasonthreeenabledlocal
expect no object mcoptionsmenumobile
shot menu.png
click btnmainmenuoptions
run 0.1
expect object mcoptionsmenumobile
shot options.png
click btnmainmenuoptionsok
click btnmainmenucredits
expect object mccredits
expect no object btnstartgame
click btncreditsokay
expect no object mccredits
expect no object mcseasontwoenabledlocal
click btnstartgame
until scene "vorl selection" 2
run 1
click btnselectmainmenu
until scene "main menu" 2
expect faults = 0
